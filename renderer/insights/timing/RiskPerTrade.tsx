/*
 * Shows the suggested risk for a trade beside the settings it depends on: the drawdown limit, the
 * confidence and the number of trades ahead. The fields show `prefs`, which change at once, while
 * the figures come from `insights`, which follow. Each edit passes only the changed preferences to
 * `onChange`. Without a sizing the pane just says how many trades with a risk are needed. `Chance`
 * adds how likely the limit is to be reached at a given risk.
 */
import { DRAWDOWN_UNITS, type InsightsPrefs, MAX_HORIZON } from '../../../shared/edge/plan/insightsPrefs';
import { neededWithRisk, thereAre } from '../../../shared/edge/plan/riskLacking';
import { dollarShare, inDrawdownUnit, type RiskLimit } from '../../../shared/edge/plan/riskLimit';
import { KEEP_RISK_SMALL } from '../../../shared/edge/plan/rulesReport';
import { smallestRiskNote } from '../../../shared/edge/plan/smallestRiskNote';
import { capName, limitChance, sizingLines } from '../../../shared/edge/plan/timingTexts';
import type { SizingSuggestion } from '../../../shared/edge/sizing';
import { formatCurrency, formatNumber, formatPercent, formatR, tradeCount } from '../../../shared/values/format';
import { Segmented } from '../../kit/choices/Segmented';
import { MONEY, type NumberRange } from '../../simulator/fields/numberRange';
import { RangeInput } from '../../simulator/fields/RangeInput';
import styles from '../Findings.module.css';
import type { Insights } from '../model/workOutInsights';
import own from './RiskPerTrade.module.css';
import { TimingPane } from './TimingPane';

type RiskPerTradeProps = {
  insights: Insights;
  /** As they are set at this moment; the figures follow. */
  prefs: InsightsPrefs;
  onChange: (changes: Partial<InsightsPrefs>) => void;
};

/**
 * For the drawdown limit in percent; it is stored as a fraction, so 20 becomes 0.2.
 */
const PERCENT: NumberRange = { step: 1, least: 1, most: 50 };
/**
 * One decimal is kept on the way to the field: 0.955 * 1000 rounds to 955, and a tenth of that is
 * 95.5.
 */
const CONFIDENCE: NumberRange = { step: 0.1, least: 50, most: 99.9 };
/**
 * The horizon may be left empty, so its handler passes on every value where the other fields skip
 * an empty one. The field then shows the number of trades in the sizing.
 */
const HORIZON: NumberRange = { step: 10, least: 1, whole: true, cap: MAX_HORIZON };

const TITLE = 'Risk per trade';

/** How much of the balance to risk on a trade so that a bad run stays bearable. */
export function RiskPerTrade({ insights, prefs, onChange }: RiskPerTradeProps) {
  const { limit, funds, leastRisk, sizing: state } = insights;
  // `measured` counts the trades with a risk of their own; `sizing` is null when there is too
  // little to go on.
  const { sizing, measured } = state;
  if (!sizing) {
    return (
      <TimingPane title={TITLE}>
        <p>{missingText(insights)}</p>
      </TimingPane>
    );
  }
  // When `noRoom` is set, it replaces the suggested amount and hides the notes on it and the
  // chance, which would have no risk to speak of.
  const { balance, noRoom, reason, riskText, riskNote } = limit;
  // Shown in place of the risk note when the suggestion is 0, with the reason in brackets if there
  // is one.
  const nothingSure = reason ? `${KEEP_RISK_SMALL} (${reason})` : KEEP_RISK_SMALL;
  // Trades that were sized with an average risk instead of their own: with 120 in the sizing and
  // 90 measured, the text names 30. At 0 that part of the sentence is dropped.
  const withoutRisk = sizing.trades - measured;
  // The two drawdown fields have different keys, so React mounts a new one when the unit changes;
  // otherwise one input would stay in place and carry its inner state from percent over to
  // dollars.
  return (
    <TimingPane title={TITLE} className={own.sizing}>
      <div className={own.halves}>
        <div>
          <p className="muted">Suggested</p>
          <b className="headline">{noRoom ?? riskText(sizing.suggested)}</b>
          <p className="small muted">{!noRoom && (sizing.suggested > 0 ? riskNote(sizing.suggested) : nothingSure)}</p>
          {!noRoom && <p className="small">{smallestRiskNote(sizing.suggested, limit, leastRisk)}</p>}
          <div className={styles.sentence}>
            Keep a bad-case drawdown under
            {prefs.drawdownUnit === 'percent' ? (
              <RangeInput
                key="percent"
                label="Drawdown limit, percent of the balance"
                value={Math.round(prefs.drawdownLimit * 100)}
                range={PERCENT}
                onChange={(percent) => percent && onChange({ drawdownLimit: percent / 100 })}
              />
            ) : (
              <RangeInput
                key="dollars"
                label="Drawdown limit, amount"
                value={prefs.drawdownDollars}
                range={MONEY}
                onChange={(drawdownDollars) => drawdownDollars && onChange({ drawdownDollars })}
              />
            )}
            <Segmented
              tight
              label="Drawdown limit in"
              options={DRAWDOWN_UNITS}
              value={prefs.drawdownUnit}
              onChange={(unit) => onChange(inDrawdownUnit(prefs, unit, limit))}
            />
          </div>
          {prefs.drawdownUnit === 'dollars' && (
            <p className="small muted">
              {formatPercent(dollarShare(prefs.drawdownDollars, balance))} of {formatCurrency(balance)}
              {funds.balance === null && ' (default balance)'}
            </p>
          )}
          <div className={styles.sentence}>
            Sure in
            <RangeInput
              label="Confidence, percent of runs"
              value={Math.round(prefs.confidence * 1000) / 10}
              range={CONFIDENCE}
              onChange={(percent) => percent && onChange({ confidence: percent / 100 })}
            />
            % of runs over the next
            <RangeInput
              label="Trades ahead"
              value={prefs.horizon}
              range={HORIZON}
              empty={`${sizing.trades}`}
              onChange={(horizon) => onChange({ horizon })}
            />
            trades
          </div>
        </div>
        <div>
          <dl className="facts">
            {sizingLines(sizing, limit).map(({ label, value, hint }) => (
              <div key={label} title={hint}>
                <dt>{label}</dt>
                <dd>{value}</dd>
              </div>
            ))}
          </dl>
          {!noRoom && <Chance sizing={sizing} limit={limit} averageRisk={state.averageRisk} />}
        </div>
      </div>
      <p>
        The suggestion is the {capName(limit).toLowerCase()} risk, never above half-Kelly. Based on{' '}
        {tradeCount(measured)} with a risk
        {withoutRisk > 0 &&
          ` of their own, and ${formatNumber(withoutRisk)} without one at the average risk of a contract of their symbol`}
        , reshuffled, each counted {formatR(sizing.luck)} lower, since luck may have helped. It isn't a guarantee: the
        future can differ from your past trades.
      </p>
    </TimingPane>
  );
}

/**
 * Takes the preferences from `insights` rather than the current ones, so that the number needed
 * belongs to the same figures as the number found. With none found, the second sentence is left
 * out.
 */
function missingText({ sizing: { measured }, prefs }: Insights): string {
  const needed = neededWithRisk(prefs.minTrades);
  const found = measured === 0 ? '' : ` ${thereAre(measured)}`;
  return `Needs at least ${needed} trades with a risk (a stop, or a default risk in Settings → Trading → Risk).${found}`;
}

/** From which chance on the limit is likely enough to warn of it. */
const HIGH_CHANCE = 0.1;

type ChanceProps = { sizing: SizingSuggestion; limit: RiskLimit; averageRisk: number | null };

/**
 * Names the chance of hitting the limit within the horizon, marked as high from 0.1 on, that value
 * included. The chance at half-Kelly is added only when half-Kelly lies above the suggestion; when
 * both are equal it would tell nothing new.
 */
function Chance({ sizing, limit, averageRisk }: ChanceProps) {
  const { horizon, halfKelly, suggested, chanceAt } = sizing;
  // The risk in the sentence comes from the same call as the chance, so the two belong together.
  const { chance, risk } = limitChance(sizing, limit, averageRisk);
  return (
    <p className={chance >= HIGH_CHANCE ? own.high : undefined}>
      Chance of {limit.isDaily ? `losing ${limit.short} in a day` : `a ${limit.short} fall`} within{' '}
      {formatNumber(horizon)} trades at {risk}: <b>{formatPercent(chance)}</b>
      {halfKelly > suggested && (
        <>
          {' '}
          · at half-Kelly: <b>{formatPercent(chanceAt(halfKelly))}</b>
        </>
      )}
    </p>
  );
}
