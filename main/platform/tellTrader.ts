import { INVISIBLE_OWNER, runPowerShell } from './windows/powerShell';

/** Says what keeps the program from starting. An installed program on Windows has no terminal to say it in. */
export async function tellTrader(text: string): Promise<void> {
  console.error(text);
  if (process.platform !== 'win32' || process.stderr.isTTY) return;
  await runPowerShell(SHOW, { KESTRUNE_TEXT: text }).catch((error) => console.error('No message was shown', error));
}

const SHOW = `${INVISIBLE_OWNER}[void][System.Windows.Forms.MessageBox]::Show($owner, $env:KESTRUNE_TEXT, 'Kestrune', 'OK', 'Error')
`;
