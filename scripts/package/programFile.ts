import { Data, NtExecutable, NtExecutableResource, Resource } from 'resedit';

const ENGLISH = { lang: 1033, codepage: 1200 };
/** A program with windows: Windows opens no console for it. */
const WINDOWS_SUBSYSTEM = 2;

/** The Windows program file: Node with the program's own icon, name and version, and without a console. */
export function programFile(node: Uint8Array, icon: Uint8Array, version: string): Uint8Array {
  // Node's signature doesn't hold for the changed file.
  const program = NtExecutable.from(node, { ignoreCert: true });
  program.newHeader.optionalHeader.subsystem = WINDOWS_SUBSYSTEM;
  const resources = NtExecutableResource.from(program);

  const icons = Data.IconFile.from(icon).icons.map(({ data }) => data);
  for (const { id, lang } of Resource.IconGroupEntry.fromEntries(resources.entries)) {
    Resource.IconGroupEntry.replaceIconsForResource(resources.entries, id, lang, icons);
  }
  const [info = Resource.VersionInfo.createEmpty()] = Resource.VersionInfo.fromEntries(resources.entries);
  info.setFileVersion(version, ENGLISH.lang);
  info.setProductVersion(version, ENGLISH.lang);
  info.setStringValues(ENGLISH, {
    // The name that Windows shows in its lists of programs.
    FileDescription: 'Kestrune',
    ProductName: 'Kestrune',
    CompanyName: 'Kestrune',
    InternalName: 'Kestrune',
    OriginalFilename: 'Kestrune.exe',
    LegalCopyright: '',
  });
  info.outputToResourceEntries(resources.entries);

  resources.outputResource(program);
  return new Uint8Array(program.generate());
}
