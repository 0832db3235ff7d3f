/**
 * Lets a folder be chosen in the dialog of today's Windows, which has an address line. Windows Forms knows only the
 * old one here; it serves where the other can't be shown. Expects `$owner`.
 */
export const OPEN_FOLDER = `try {
  Add-Type -TypeDefinition '
using System;
using System.IO;
using System.Runtime.InteropServices;

public static class FolderDialog {
  const uint PickFolders = 0x20, FilesOnly = 0x40, FileSystemPath = 0x80058000;
  const int Cancelled = unchecked((int)0x800704C7);

  public static string Choose(IntPtr owner, string title, string folder) {
    IFileDialog dialog = (IFileDialog)new FileOpenDialog();
    uint options;
    dialog.GetOptions(out options);
    dialog.SetOptions(options | PickFolders | FilesOnly);
    dialog.SetTitle(title);
    if (Directory.Exists(folder)) {
      Guid kind = typeof(IShellItem).GUID;
      dialog.SetFolder(SHCreateItemFromParsingName(folder, IntPtr.Zero, ref kind));
    }
    int result = dialog.Show(owner);
    if (result == Cancelled) return "";
    Marshal.ThrowExceptionForHR(result);
    return dialog.GetResult().GetDisplayName(FileSystemPath);
  }

  [DllImport("shell32.dll", CharSet = CharSet.Unicode, PreserveSig = false)]
  static extern IShellItem SHCreateItemFromParsingName(string path, IntPtr context, ref Guid kind);

  [ComImport, Guid("DC1C5A9C-E88A-4DDE-A5A1-60F82A20AEF7")]
  class FileOpenDialog { }

  // Windows goes by the order of the methods; those without parameters only keep the places of others.
  [ComImport, Guid("42F85136-DB7E-439C-85F1-E4075D135FC8"), InterfaceType(ComInterfaceType.InterfaceIsIUnknown)]
  interface IFileDialog {
    [PreserveSig] int Show(IntPtr owner);
    void SetFileTypes();
    void SetFileTypeIndex();
    void GetFileTypeIndex();
    void Advise();
    void Unadvise();
    void SetOptions(uint options);
    void GetOptions(out uint options);
    void SetDefaultFolder();
    void SetFolder(IShellItem folder);
    void GetFolder();
    void GetCurrentSelection();
    void SetFileName();
    void GetFileName();
    void SetTitle([MarshalAs(UnmanagedType.LPWStr)] string title);
    void SetOkButtonLabel();
    void SetFileNameLabel();
    IShellItem GetResult();
  }

  [ComImport, Guid("43826D1E-E718-42EE-BC55-A1E261C37BFE"), InterfaceType(ComInterfaceType.InterfaceIsIUnknown)]
  interface IShellItem {
    void BindToHandler();
    void GetParent();
    [return: MarshalAs(UnmanagedType.LPWStr)] string GetDisplayName(uint form);
  }
}'
  $path = [FolderDialog]::Choose($owner.Handle, $env:KESTRUNE_TITLE, $env:KESTRUNE_FOLDER)
} catch {
  $dialog = New-Object System.Windows.Forms.FolderBrowserDialog
  $dialog.Description = $env:KESTRUNE_TITLE
  $dialog.SelectedPath = $env:KESTRUNE_FOLDER
  $dialog.ShowNewFolderButton = [bool]$env:KESTRUNE_CREATE
  $path = if ($dialog.ShowDialog($owner) -eq 'OK') { $dialog.SelectedPath }
}
if ($path) { [Console]::WriteLine($path) }
`;
