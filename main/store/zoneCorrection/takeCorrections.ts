/*
 * Carries hand-made corrections from the study's copy of a trade over to the listed one. A field
 * counts as corrected when the study's current value differs from its stored original, and just
 * those fields overwrite the listed values.
 */
import { isDeepStrictEqual } from 'node:util';
import { CORE_FIELD_NAMES, type CoreFields } from '../../../shared/trades/draft';
import type { Journal } from '../database';
import { replaceCoreFields } from '../trades/handEntry';
import { readExits } from '../trades/tradeExits';
import type { Twin } from './findTwins';

/** Corrects a listed trade as the trader has corrected its twin: what he left alone stays as the list has it. */
export function correctionTaker(journal: Journal): (twin: Twin) => void {
  const find = journal.prepare<[number], Omit<CoreFields, 'exits'> & { exits: string }>(
    `SELECT account, symbol, contract, direction, entry_time AS entryTime, exit_time AS exitTime, quantity,
      entry_price AS entryPrice, exit_price AS exitPrice, exits_json AS exits, gross_pnl AS grossPnl,
      max_open_profit AS maxOpenProfit, max_open_loss AS maxOpenLoss
    FROM trades WHERE id = ?`,
  );
  // Exits that can't be read become an empty list, and an unknown id gives undefined.
  const fieldsOf = (id: number): CoreFields | undefined => {
    const row = find.get(id);
    return row && { ...row, exits: readExits(row.exits) ?? [] };
  };
  const keepOriginal = journal.prepare('UPDATE trades SET original_json = ? WHERE id = ?');
  return ({ study: { id, original }, listed: { id: listedId } }) => {
    if (!original) return;
    const [corrected, listed] = [fieldsOf(id), fieldsOf(listedId)];
    if (!corrected || !listed) return;
    // With an original quantity of 2 and a corrected one of 3, quantity lands in the changes and
    // the listed trade gets 3. The comparison is deep because exits are lists of separate objects.
    const changes = CORE_FIELD_NAMES.filter((name) => !isDeepStrictEqual(corrected[name], original[name]));
    keepOriginal.run(JSON.stringify(listed), listedId);
    replaceCoreFields(journal, listedId, listed, {
      ...listed,
      ...Object.fromEntries(changes.map((name) => [name, corrected[name]])),
    });
  };
}
