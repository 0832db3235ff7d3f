import { SURENESS_LABEL, type Sureness, sureness } from '../../../shared/edge/sureness';
import { classNames } from '../../kit/styles/classNames';

// Told by brightness: green and red are for money.
const LOOKS: Record<Sureness, string | false> = { strong: 'strong', likely: false, unclear: 'faint' };

/** How sure a group's edge is. */
export function SurenessBadge({ score }: { score: number }) {
  const sure = sureness(score);
  return <span className={classNames('badge', LOOKS[sure])}>{SURENESS_LABEL[sure]}</span>;
}
