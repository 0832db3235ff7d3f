import type { ReactNode } from 'react';
import type { PropAccountReport } from '../../../shared/prop/propAccountReports';
import { classNames } from '../../kit/styles/classNames';
import { reportKey } from '../reportKey';
import styles from './AccountBars.module.css';
import { hasManyAccounts } from './propChart';

type AccountBar = {
  report: PropAccountReport;
  /** What the bar says, for its hover text, which screen readers read after its words. */
  text: string;
  bar: ReactNode;
};

type AccountBarsProps = {
  label: string;
  bars: readonly AccountBar[];
  /** What the bars' left end, middle and right end stand for. */
  scale?: readonly string[];
  onOpen: (report: PropAccountReport) => void;
};

/** A line for each account, which opens it; many stand in two columns where there is room. */
export function AccountBars({ label, bars, scale = [], onOpen }: AccountBarsProps) {
  const isLong = hasManyAccounts(bars);
  return (
    <div
      className={classNames(styles.bars, isLong && styles.long)}
      style={{ '--rows': isLong ? Math.ceil(bars.length / 2) : bars.length }}
    >
      <ul aria-label={label}>
        {bars.map(({ report, text, bar }) => (
          <li key={reportKey(report)}>
            <button
              type="button"
              title={`${report.displayName}\n${text}\nClick to open the account`}
              onClick={() => onOpen(report)}
            >
              <span>{report.displayName}</span>
              {bar}
            </button>
          </li>
        ))}
      </ul>
      {scale.length > 0 && (
        <div aria-hidden className={classNames('muted', styles.scales)}>
          <Scale texts={scale} />
          {isLong && <Scale texts={scale} />}
        </div>
      )}
    </div>
  );
}

/** Under a column of bars. */
function Scale({ texts }: { texts: readonly string[] }) {
  return (
    <p>
      {texts.map((text) => (
        <span key={text}>{text}</span>
      ))}
    </p>
  );
}
