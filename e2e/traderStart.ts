import { startKestrune } from '../main/host/startUp';

/** The program as a trader starts it, in a process of its own: tells what its window shows, and closes it. */
const running = await startKestrune();
if (running === null) throw new Error('Another copy runs');
const welcome = await running.page.locator('::-p-text(Welcome to Kestrune)').waitHandle();
const text = await welcome.evaluate((element) => element.textContent);
// What the browser has to say of itself stands between the frame and the page.
const barHeight = await running.page.evaluate(() => outerHeight - innerHeight);
await running.close();
process.stdout.write(JSON.stringify({ isRoot: process.getuid?.() === 0, text, barHeight }), () => process.exit());
