import type { Rectangle } from '../host';
import type { RunTool } from '../runTool';
import { INVISIBLE_OWNER, runPowerShell } from './powerShell';

export async function keepOnTopWindows(processId: number, onTop: boolean, run?: RunTool): Promise<void> {
  await runPowerShell(ON_TOP, { KESTRUNE_WINDOW: String(processId), KESTRUNE_ON_TOP: onTop ? 'yes' : '' }, run);
}

// -1 and -2 are the places above all windows and above none; 0x13 keeps size, place and focus.
const ON_TOP = `Add-Type -Namespace Kestrune -Name Windows -MemberDefinition '
  [System.Runtime.InteropServices.DllImport("user32.dll")]
  public static extern bool SetWindowPos(System.IntPtr window, System.IntPtr place, int x, int y, int w, int h, uint how);
'
$window = (Get-Process -Id $env:KESTRUNE_WINDOW).MainWindowHandle
$place = if ($env:KESTRUNE_ON_TOP) { -1 } else { -2 }
[void][Kestrune.Windows]::SetWindowPos($window, [System.IntPtr]$place, 0, 0, 0, 0, 0x13)
`;

/** The displays' bounds in screen pixels, in the order of their places. */
export async function displayPixelsWindows(run?: RunTool): Promise<Rectangle[]> {
  const output = await runPowerShell(PIXELS, {}, run);
  return output
    .split(/\r?\n/)
    .filter((line) => line !== '')
    .map((line) => {
      const [x = 0, y = 0, width = 0, height = 0] = line.split(' ').map(Number);
      return { x, y, width, height };
    });
}

// -4 asks for each display's own pixels; otherwise Windows answers them scaled.
const PIXELS = `Add-Type -AssemblyName System.Windows.Forms
Add-Type -Namespace Kestrune -Name Pixels -MemberDefinition '
  [System.Runtime.InteropServices.DllImport("user32.dll")]
  public static extern System.IntPtr SetThreadDpiAwarenessContext(System.IntPtr context);
'
[void][Kestrune.Pixels]::SetThreadDpiAwarenessContext([System.IntPtr](-4))
[System.Windows.Forms.Screen]::AllScreens | Sort-Object { $_.Bounds.X }, { $_.Bounds.Y } | ForEach-Object {
  $area = $_.Bounds
  [Console]::WriteLine('{0} {1} {2} {3}' -f $area.X, $area.Y, $area.Width, $area.Height)
}
`;

/**
 * Shows a number on each display for three seconds. The numbers come in the order of the displays' places, from left
 * to right and then from top to bottom, since Windows and the browser list and measure them differently.
 */
export async function identifyDisplaysWindows(numbers: readonly number[], run?: RunTool): Promise<void> {
  await runPowerShell(IDENTIFY, { KESTRUNE_NUMBERS: numbers.join(' ') }, run);
}

// The extended style keeps such a window above all others, out of the task bar and without the focus.
const IDENTIFY = `${INVISIBLE_OWNER}Add-Type -AssemblyName System.Windows.Forms, System.Drawing
Add-Type -ReferencedAssemblies System.Windows.Forms, System.Drawing -TypeDefinition '
public class Sign : System.Windows.Forms.Form {
  protected override bool ShowWithoutActivation { get { return true; } }
  protected override System.Windows.Forms.CreateParams CreateParams {
    get {
      System.Windows.Forms.CreateParams made = base.CreateParams;
      made.ExStyle |= 0x08000088;
      return made;
    }
  }
}'
$numbers = $env:KESTRUNE_NUMBERS -split ' '
$index = 0
$screens = [System.Windows.Forms.Screen]::AllScreens | Sort-Object { $_.Bounds.X }, { $_.Bounds.Y }
$forms = foreach ($screen in $screens) {
  $form = New-Object Sign
  $form.FormBorderStyle = 'None'
  $form.StartPosition = 'Manual'
  $form.BackColor = [System.Drawing.Color]::FromArgb(47, 107, 255)
  $area = $screen.Bounds
  $size = $area.Height / 5
  $form.SetBounds($area.X + ($area.Width - $size) / 2, $area.Y + ($area.Height - $size) / 2, $size, $size)
  $label = New-Object System.Windows.Forms.Label
  $label.Text = $numbers[$index]
  $index += 1
  $label.Dock = 'Fill'
  $label.TextAlign = 'MiddleCenter'
  $label.ForeColor = [System.Drawing.Color]::White
  $label.Font = New-Object System.Drawing.Font('Segoe UI', ($size * 0.6), [System.Drawing.FontStyle]::Bold, [System.Drawing.GraphicsUnit]::Pixel)
  $form.Controls.Add($label)
  $form.Show($owner)
  $form
}
$end = [DateTime]::Now.AddSeconds(3)
while ([DateTime]::Now -lt $end) {
  [System.Windows.Forms.Application]::DoEvents()
  Start-Sleep -Milliseconds 50
}
$forms | ForEach-Object { $_.Close() }
`;
