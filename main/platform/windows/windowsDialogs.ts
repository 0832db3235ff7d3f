/*
 * Shows the file dialogs of Windows by running PowerShell scripts and reading the chosen paths
 * from their output. Each call turns its options into environment variables, puts the script that
 * finds the owner window before that of the dialog, and splits what was printed into lines. A
 * cancelled dialog prints nothing, which becomes an empty list or null.
 */
import { win32 } from 'node:path';
import type { FileFilter, SystemDialogs } from '../host';
import type { RunTool } from '../runTool';
import { OPEN_FOLDER } from './folderDialog';
import { INVISIBLE_OWNER, runPowerShell } from './powerShell';

/** File dialogs by Windows Forms; `ownerProcess` answers the process id of the window that they belong to. */
export function windowsDialogs(ownerProcess: () => number | null, run?: RunTool): SystemDialogs {
  async function choose(script: string, values: Record<string, string>): Promise<string[]> {
    // Asked anew for each dialog. Without a process the variable is empty, and the script keeps
    // the invisible form as owner.
    const owner = ownerProcess();
    const output = await runPowerShell(
      OWNER + script,
      { KESTRUNE_OWNER: owner === null ? '' : String(owner), ...values },
      run,
    );
    // Each path ends with a line break, so the last piece is empty even after a choice.
    return output.split(/\r?\n/).filter((path) => path !== '');
  }
  return {
    // Flags are "yes" or empty because PowerShell's [bool] takes any text that isn't empty as
    // true, even "False".
    openFiles: ({ title, defaultPath = '', filters = [], multiple = false }) =>
      choose(OPEN_FILES, {
        KESTRUNE_TITLE: title,
        KESTRUNE_FOLDER: defaultPath,
        KESTRUNE_FILTER: filterText(filters),
        KESTRUNE_MULTIPLE: multiple ? 'yes' : '',
      }),
    // `canCreate` counts only in the older dialog that the script falls back to.
    async openFolder({ title, defaultPath = '', canCreate = false }) {
      const values = { KESTRUNE_TITLE: title, KESTRUNE_FOLDER: defaultPath, KESTRUNE_CREATE: canCreate ? 'yes' : '' };
      return (await choose(OPEN_FOLDER, values))[0] ?? null;
    },
    // "C:\Reports\May.pdf" is split into the folder "C:\Reports" and the name "May.pdf". An empty
    // path is kept empty, since `dirname` would make it ".".
    async savePath({ title, defaultPath = '', filters = [] }) {
      const values = {
        KESTRUNE_TITLE: title,
        KESTRUNE_FOLDER: defaultPath === '' ? '' : win32.dirname(defaultPath),
        KESTRUNE_NAME: win32.basename(defaultPath),
        KESTRUNE_FILTER: filterText(filters),
        // "Week 12.05" would do without one otherwise.
        KESTRUNE_EXTENSION: filters[0]?.extensions[0] ?? '',
      };
      return (await choose(SAVE_PATH, values))[0] ?? null;
    },
  };
}

/**
 * Images with png and jpg become "Images|*.png;*.jpg", the form that Windows Forms expects. A bar
 * within a name would be read as a separator.
 */
function filterText(filters: readonly FileFilter[]): string {
  return filters
    .map(({ name, extensions }) => `${name}|${extensions.map((extension) => `*.${extension}`).join(';')}`)
    .join('|');
}

// Without an owner the dialog of a background process can open behind the window.
const OWNER = `${INVISIBLE_OWNER}if ($env:KESTRUNE_OWNER) {
  $window = (Get-Process -Id $env:KESTRUNE_OWNER -ErrorAction SilentlyContinue).MainWindowHandle
  if ($window -and $window -ne [System.IntPtr]::Zero) { $owner = New-Object Owner $window }
}
[System.Windows.Forms.Application]::EnableVisualStyles()
`;

const OPEN_FILES = `$dialog = New-Object System.Windows.Forms.OpenFileDialog
$dialog.Title = $env:KESTRUNE_TITLE
$dialog.InitialDirectory = $env:KESTRUNE_FOLDER
$dialog.Filter = $env:KESTRUNE_FILTER
$dialog.Multiselect = [bool]$env:KESTRUNE_MULTIPLE
if ($dialog.ShowDialog($owner) -eq 'OK') { $dialog.FileNames | ForEach-Object { [Console]::WriteLine($_) } }
`;

/**
 * The dialog itself asks before it accepts the name of an existing file.
 */
const SAVE_PATH = `$dialog = New-Object System.Windows.Forms.SaveFileDialog
$dialog.Title = $env:KESTRUNE_TITLE
$dialog.InitialDirectory = $env:KESTRUNE_FOLDER
$dialog.FileName = $env:KESTRUNE_NAME
$dialog.Filter = $env:KESTRUNE_FILTER
$dialog.DefaultExt = $env:KESTRUNE_EXTENSION
if ($dialog.ShowDialog($owner) -eq 'OK') { [Console]::WriteLine($dialog.FileName) }
`;
