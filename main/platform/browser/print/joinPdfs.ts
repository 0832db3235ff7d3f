/** Makes one PDF of several, in their order; the first gives it its title. */
export async function joinPdfs(pdfs: readonly Uint8Array[]): Promise<Uint8Array> {
  const [first = new Uint8Array(), ...others] = pdfs;
  if (others.length === 0) return first;
  // Loaded for the few reports that are that long: at every start it would take its time.
  const { PDFDocument } = await import('@cantoo/pdf-lib');
  const joined = await PDFDocument.load(first);
  for (const pdf of others) {
    const part = await PDFDocument.load(pdf);
    for (const page of await joined.copyPages(part, part.getPageIndices())) joined.addPage(page);
  }
  return joined.save();
}
