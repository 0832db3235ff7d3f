/*
 * Draws one button for each highlight, with the best group's name, sureness, average and number of
 * trades. A click opens the whole list of that dimension's groups, starting at the best one. Where
 * there is no best group the button is disabled and says what is lacking instead.
 */
import { tradeCount } from '../../../shared/values/format';
import { pnlClass } from '../../journal/pnlClass';
import { useResultUnit } from '../../journal/resultUnit';
import { CutText } from '../../kit/rows/CutText';
import { GUIDE_NAME } from '../../kit/scrollGuide/guideMarks';
import styles from './BestOfEach.module.css';
import type { GroupSectionProps } from './groupSectionProps';
import { SurenessBadge } from './SurenessBadge';

const TITLE = 'Best of each';

/** The surest winning group of the strategies and of each time. */
export function BestOfEach({ insights, showGroups }: Pick<GroupSectionProps, 'insights' | 'showGroups'>) {
  const { format } = useResultUnit();
  const { highlights, byDimension, prefs } = insights;
  // The keys are the values that lacks can take. The minimum comes from the preferences inside
  // insights, so the text fits the figures shown even while a newer setting is being worked out.
  const lackTexts = {
    trades: `Needs ${prefs.minTrades}+ trades`,
    years: 'Mostly one year',
    gain: `None with ${prefs.minTrades}+ trades made money`,
  };
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset would bring a box and a legend of its own
    <div role="group" aria-label={TITLE} className={`card band ${styles.best}`} {...{ [GUIDE_NAME]: TITLE }}>
      {highlights.map(({ dimension, label, best, lacks }) => {
        // indexOf compares by identity, so best has to be one of these very objects; a copy would
        // give -1 as the place. A dimension that isn't found gives an empty list.
        const groups = byDimension.find((one) => one.dimension.id === dimension)?.groups ?? [];
        return (
          <button
            key={dimension}
            type="button"
            disabled={!best}
            onClick={() => best && showGroups(label, groups, groups.indexOf(best))}
          >
            <span className="muted">{label}</span>
            <b>
              <CutText>{best?.key ?? '—'}</CutText>
              {best && <SurenessBadge score={best.score} />}
            </b>
            <small className="muted">
              {best ? (
                <>
                  <span className={pnlClass(best.average ?? 0)}>{format(best.average ?? 0)}</span> a trade ·{' '}
                  {tradeCount(best.trades.length)}
                </>
              ) : (
                lackTexts[lacks]
              )}
            </small>
          </button>
        );
      })}
    </div>
  );
}
