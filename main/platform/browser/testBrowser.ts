import { writeFileSync } from 'node:fs';

/**
 * Stands in for a browser that ends while it is being connected to, its page already in sight. Closed by the trader, it
 * ends with 0.
 */
export function writeEndingBrowser(file: string, exitCode: number): void {
  const own = `process.argv.find((one) => one.startsWith('--app=')).slice('--app='.length)`;
  writeBrowser(
    file,
    `if (asked.method === 'Target.setAutoAttach') {
      const targetInfo = { targetId: 'tab', type: 'tab', title: '', url: ${own}, attached: true };
      say({ method: 'Target.attachedToTarget', params: { sessionId: 'one', targetInfo, waitingForDebugger: true } });
      setTimeout(() => process.exit(${exitCode}), 50);
    }`,
  );
}

/** Stands in for a browser of another version, which runs until it is closed. */
export function writeBrowserOfVersion(file: string, version: string): void {
  writeBrowser(
    file,
    `if (asked.method === 'Browser.getVersion') result = { product: 'Chrome/${version}' };
    if (asked.method === 'Browser.close') process.exit();`,
  );
}

function writeBrowser(file: string, react: string): void {
  writeFileSync(
    file,
    `#!/bin/sh
':' //; exec "${process.execPath}" "$0" "$@"
const { createReadStream, writeSync } = require('node:fs');
const say = (message) => writeSync(4, JSON.stringify(message) + '\0');
createReadStream(null, { fd: 3 }).on('data', (data) => {
  for (const asked of String(data).split('\0').filter(Boolean).map((text) => JSON.parse(text))) {
    let result = {};
    ${react}
    say({ id: asked.id, result });
  }
});
`,
    { mode: 0o755 },
  );
}
