import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { makeTrades } from '../bench/makeTrades';
import { tradesListText } from '../bench/tradesListText';
import { type Journey, press, see, startJourney } from './journey';

let journey: Journey;
beforeEach(async () => {
  journey = await startJourney();
  await press(journey.page, 'Trades');
});
afterEach(() => journey.end());

/** The figure beside a label of the dialog's list. */
function count(label: string): Promise<string | undefined> {
  return journey.page.$$eval(
    '[role=dialog] dl > div',
    (rows, wanted) =>
      rows.find((row) => row.querySelector('dt')?.textContent === wanted)?.querySelector('dd')?.textContent,
    label,
  );
}

async function importList(path: string): Promise<void> {
  journey.choose.files = [path];
  await press(journey.page, 'Data');
  await press(journey.page, 'Import Trades list… Sierra Chart .txt');
}

it('imports a Trades list, knows it again, and keeps the trades over a restart', async () => {
  const list = join(journey.folder, 'TradesList.txt');
  writeFileSync(list, tradesListText(makeTrades(40)));

  await importList(list);
  await see(journey.page, 'Import complete');
  expect([await count('New trades added'), await count('Already in your journal')]).toEqual(['40', '0']);
  await press(journey.page, 'Done');
  await see(journey.page, 'MNQ');

  await importList(list);
  await see(journey.page, 'Import complete');
  expect([await count('New trades added'), await count('Already in your journal')]).toEqual(['0', '40']);
  await press(journey.page, 'Done');

  await journey.restart();
  await see(journey.page, 'MNQ');
});

it('says why a broken list was refused and changes nothing', async () => {
  const list = join(journey.folder, 'TradesList.txt');
  writeFileSync(list, tradesListText(makeTrades(3)).replace('Long', 'Sideways').replace('Short', 'Sideways'));
  await importList(list);
  await see(journey.page, 'Import failed');
  await press(journey.page, 'Done');
  await see(journey.page, 'No trades yet');
});
