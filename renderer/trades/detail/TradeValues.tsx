/*
 * Lists a trade's named values, each in a field of its own, and lets the trader add more. Adding,
 * changing and removing all run through save, which writes over the bridge and then puts the
 * returned trade into the journal. The list is drawn from the trade prop, not from a copy held
 * here.
 */
import { Plus } from 'lucide-react';
import { useState } from 'react';
import { kestrune } from '../../../bridge/client';
import type { StoredTrade } from '../../../shared/trades/trade';
import { useJournal } from '../../journal/journal';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { NewValue } from './NewValue';
import styles from './TradeValues.module.css';
import { ValueField } from './ValueField';

/** The trade's own numbers, such as an RSI reading; made anew for each trade. */
export function TradeValues({ trade }: { trade: StoredTrade }) {
  const { replaceTrade } = useJournal();
  const { id, values } = trade;
  const [isAdding, setAdding] = useState(false);
  const [message, setMessage] = useState<string | null>(null);

  // Null as the value removes it. The message of a failure stays until a later save succeeds, and
  // the returned boolean tells the caller whether the write went through.
  const save = async (name: string, value: number | null): Promise<boolean> => {
    const answer = await kestrune.setTradeValue({ tradeId: id, name, value });
    setMessage(answer.ok ? null : answer.message);
    // An answer can be ok without a trade; the journal is then left as it is.
    if (answer.ok && answer.trade) replaceTrade(answer.trade);
    return answer.ok;
  };

  return (
    <section>
      <h3>Values</h3>
      {values.length === 0 && !isAdding && (
        <p className={styles.none}>
          None yet. Your strategy can write them into the order note, e.g. “RSI: 63.4; ATR: 121.25”.
        </p>
      )}
      <div className={styles.values}>
        {values.map(({ name, value }) => (
          <ValueField key={name} name={name} value={value} onSave={(next) => save(name, next)} />
        ))}
        {isAdding && <NewValue onAdd={save} onEnd={() => setAdding(false)} />}
        {/* It is still there to get the keyboard back. */}
        <LinkButton hidden={isAdding} icon={Plus} onClick={() => setAdding(true)}>
          Add value
        </LinkButton>
      </div>
      {message && (
        <p role="alert" className="error small">
          {message}
        </p>
      )}
    </section>
  );
}
