import { timeInsights } from './insights';
import { benchJournal } from './journal';
import { benchPrices } from './prices';
import { timeSimulations } from './simulations';
import { timeStatistics } from './statistics';

/** Prints how long the program takes with ten years of records; judges nothing. */
const part = process.argv[2];

if (part === 'journal') {
  title('Journal of 50,000 trades');
  for (const { name, ms, ratio } of await benchJournal()) line(name, ms, ratio);
}
if (part === 'statistics') {
  title('Statistics over 50,000 trades');
  for (const { name, ms, ratio } of timeStatistics()) line(name, ms, ratio);
}
if (part === 'insights') {
  title('Edge insights of 50,000 trades');
  for (const { name, ms } of timeInsights()) line(name, ms);
}
if (part === 'simulations') {
  title('Simulations of 50,000 trades');
  for (const { name, ms, ratio } of timeSimulations()) line(name, ms, ratio);
}
if (part === 'prices') {
  title('Price file of 1 GB');
  const { trades, bytes, measuringMs, plainReadMs, ratio } = await benchPrices();
  line(`reading ${Math.round(bytes / 1e6)} MB plainly`, plainReadMs);
  line(`measuring ${trades} trades in them`, measuringMs);
  console.log(`  ${ratio.toFixed(2)} of the plain read's speed`);
}

function title(text: string): void {
  console.log(`\n${text}`);
}

function line(name: string, ms: number, ratio?: number): void {
  const times = ratio === undefined ? '' : `   ${ratio.toFixed(2)} times as long`;
  console.log(`  ${name.padEnd(64)} ${ms.toFixed(1).padStart(10)} ms${times}`);
}
