import { type RunTool, runTool } from '../runTool';

/**
 * Runs a constant script in Windows PowerShell and answers what it printed. Values reach it as environment variables
 * only, so that no path or title can become part of the script.
 */
export async function runPowerShell(
  script: string,
  values: Record<string, string>,
  run: RunTool = runTool,
): Promise<string> {
  const args = ['-NoProfile', '-NonInteractive', '-STA', '-ExecutionPolicy', 'Bypass', '-Command', PREFACE + script];
  const { code, output, errors } = await run('powershell.exe', args, values);
  if (code !== 0) throw new Error(`Windows PowerShell ended with ${code}: ${errors.trim()}`);
  return output.replace(/^\uFEFF/, '');
}

/**
 * Defines `$owner`, an invisible form. Windows hides the first window of a program that was started hidden, unless that
 * window has an owner. It also enlarges and blurs the windows of a process that hasn't said before the first one that
 * it goes by each display's own pixels (-4); the Windows of 2016 doesn't know that call.
 */
export const INVISIBLE_OWNER = `Add-Type -AssemblyName System.Windows.Forms
Add-Type -ReferencedAssemblies System.Windows.Forms -TypeDefinition 'public class Owner : System.Windows.Forms.IWin32Window {
  private System.IntPtr handle;
  public Owner(System.IntPtr window) { handle = window; }
  public System.IntPtr Handle { get { return handle; } }

  [System.Runtime.InteropServices.DllImport("user32.dll")]
  public static extern bool SetProcessDpiAwarenessContext(System.IntPtr context);
}'
try { [void][Owner]::SetProcessDpiAwarenessContext([System.IntPtr](-4)) } catch { }
$owner = New-Object System.Windows.Forms.Form
$owner.TopMost = $true
`;

const PREFACE = `$ErrorActionPreference = 'Stop'
[Console]::OutputEncoding = New-Object System.Text.UTF8Encoding $false
`;
