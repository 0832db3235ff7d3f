import type { ReactNode } from 'react';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { Question } from '../../kit/dialogs/Question';
import { SettingsCard } from '../../kit/rows/SettingsCard';
import { CardLine, CardMessage } from '../rows/CardLine';
import { WhenLoaded } from '../rows/WhenLoaded';
import { BinRows } from './BinRows';
import type { Bin } from './useBin';

type BinCardProps<Entry> = {
  title: string;
  bin: Bin<Entry>;
  /** Those that are listed and that the buttons for all act on; every one unless named. */
  shown?: readonly Entry[];
  /** The words on the buttons for all. */
  all?: { restore: string; remove: string };
  /** Asks whether these may go for good. */
  question: (entries: readonly Entry[]) => string;
  /** Stands in place of an empty list. */
  empty: string;
  /** What the card says or offers above its list. */
  children: ReactNode;
  keyOf: (entry: Entry) => string | number;
  /** Says to a screen reader which entry a row's buttons are for. */
  nameOf: (entry: Entry) => string;
  /** The cells of an entry's row. */
  row: (entry: Entry) => ReactNode;
  rowClass?: string;
};

const EVERY_ONE = { restore: 'Restore all', remove: 'Remove all for good' };

/** One kind of deleted things. */
export function BinCard<Entry>(props: BinCardProps<Entry>) {
  const { title, bin, all = EVERY_ONE, question, empty, children, keyOf, nameOf, row, rowClass } = props;
  const shown = props.shown ?? bin.list.value ?? [];
  // Under the row that asked, or the rows would move: another press would ask about a neighbour.
  const askedRow = bin.asked?.length === 1 ? bin.asked.map(keyOf)[0] : undefined;
  const asking = bin.asked && (
    <CardLine>
      <Question answer="Remove for good" onAnswer={bin.purgeAsked} onCancel={() => bin.ask(null)}>
        {question(bin.asked)}
      </Question>
    </CardLine>
  );
  return (
    <SettingsCard
      title={title}
      actions={
        shown.length > 1 && (
          <>
            <LinkButton aria-description={title} onClick={() => bin.restore(shown)}>
              {all.restore}
            </LinkButton>
            <LinkButton danger aria-description={title} onClick={() => bin.ask(shown)}>
              {all.remove}
            </LinkButton>
          </>
        )
      }
    >
      {children}
      {bin.problem && <CardMessage failed>{bin.problem}</CardMessage>}
      {askedRow === undefined && asking}
      <WhenLoaded record={bin.list}>
        {() =>
          shown.length === 0 ? (
            <CardLine>
              <span className="muted">{empty}</span>
            </CardLine>
          ) : (
            <BinRows
              entries={shown}
              keyOf={keyOf}
              className={rowClass}
              below={(entry) => keyOf(entry) === askedRow && asking}
            >
              {(entry) => (
                <>
                  {row(entry)}
                  <LinkButton aria-description={nameOf(entry)} onClick={() => bin.restore([entry])}>
                    Restore
                  </LinkButton>
                  <LinkButton danger aria-description={nameOf(entry)} onClick={() => bin.ask([entry])}>
                    Remove for good
                  </LinkButton>
                </>
              )}
            </BinRows>
          )
        }
      </WhenLoaded>
    </SettingsCard>
  );
}
