/*
 * Hands the update to a hidden PowerShell process that outlives this one.
 */
import { spawn } from 'node:child_process';

/** Runs the installer silently once this process has ended, and then starts the program again. */
export function installAfterEnd(installer: string, start = spawn): void {
  // As variables, paths with quotes or spaces can't alter the script.
  const values = {
    KESTRUNE_ENDING: String(process.pid),
    KESTRUNE_INSTALLER: installer,
    KESTRUNE_PROGRAM: process.execPath,
    KESTRUNE_SCRIPT: process.argv[1] ?? '',
  };
  // Unreferenced, the child doesn't keep this process running, whose end it waits for.
  start('powershell.exe', ['-NoProfile', '-NonInteractive', '-WindowStyle', 'Hidden', '-Command', SCRIPT], {
    env: { ...process.env, ...values },
    detached: true,
    stdio: 'ignore',
    windowsHide: true,
  }).unref();
}

/**
 * An id that is already gone is no error, and -Wait holds the restart back.
 */
const SCRIPT = `Wait-Process -Id $env:KESTRUNE_ENDING -ErrorAction SilentlyContinue
Start-Process -FilePath $env:KESTRUNE_INSTALLER -ArgumentList '/S' -Wait
Start-Process -FilePath $env:KESTRUNE_PROGRAM -ArgumentList ('"' + $env:KESTRUNE_SCRIPT + '"') -WindowStyle Hidden
`;
