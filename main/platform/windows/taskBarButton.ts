import { programArguments } from '../programFiles';
import type { RunTool } from '../runTool';
import { runPowerShell } from './powerShell';

/** By which Windows knows what belongs to the program; the installer gives it to the shortcut. */
export const APP_ID = 'Kestrune';

/**
 * Makes the window's button on the task bar the program's own. Windows takes it for the browser's: pinned, it would
 * start a bare browser, and beside a pinned shortcut it would be a second button.
 */
export async function claimTaskBarButtonWindows(processId: number, run?: RunTool): Promise<void> {
  const values = {
    KESTRUNE_WINDOW: String(processId),
    KESTRUNE_COMMAND: [process.execPath, ...programArguments()].map((part) => `"${part}"`).join(' '),
    KESTRUNE_ICON: `${process.execPath},0`,
    KESTRUNE_APP_ID: APP_ID,
  };
  await runPowerShell(CLAIM, values, run);
}

// Windows takes up the others with the ID, so that one comes last. Its value holds the text's pointer itself.
const CLAIM = `Add-Type -TypeDefinition '
using System;
using System.Runtime.InteropServices;

public static class TaskBarButton {
  public static void Claim(IntPtr window, string command, string icon, string name, string id) {
    Guid kind = typeof(IPropertyStore).GUID;
    IPropertyStore store;
    SHGetPropertyStoreForWindow(window, ref kind, out store);
    Set(store, 2, command);
    Set(store, 3, icon);
    Set(store, 4, name);
    Set(store, 5, id);
  }

  static void Set(IPropertyStore store, int number, string text) {
    Key key = new Key { Family = new Guid("9F4C2855-9F79-4B39-A8D0-E1D42DE1D5F3"), Number = number };
    Value value = new Value { Kind = 31, Text = Marshal.StringToCoTaskMemUni(text) };
    store.SetValue(ref key, ref value);
    Marshal.FreeCoTaskMem(value.Text);
  }

  [DllImport("shell32.dll", PreserveSig = false)]
  static extern void SHGetPropertyStoreForWindow(IntPtr window, ref Guid kind, out IPropertyStore store);

  struct Key {
    public Guid Family;
    public int Number;
  }

  [StructLayout(LayoutKind.Explicit, Size = 24)]
  struct Value {
    [FieldOffset(0)] public short Kind;
    [FieldOffset(8)] public IntPtr Text;
  }

  // Windows goes by the order of the methods; those without parameters only keep the places of others.
  [ComImport, Guid("886D8EEB-8CF2-4446-8D02-CDBA1DBDCF99"), InterfaceType(ComInterfaceType.InterfaceIsIUnknown)]
  interface IPropertyStore {
    void GetCount();
    void GetAt();
    void GetValue();
    void SetValue(ref Key key, ref Value value);
  }
}'
$window = (Get-Process -Id $env:KESTRUNE_WINDOW).MainWindowHandle
[TaskBarButton]::Claim($window, $env:KESTRUNE_COMMAND, $env:KESTRUNE_ICON, 'Kestrune', $env:KESTRUNE_APP_ID)
`;
