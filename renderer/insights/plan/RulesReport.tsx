/*
 * Lays out the plan in three layers: its rules as lines of text, its comparison with how the
 * trader traded, and the groups it focuses on or avoids. Everything shown is derived on render
 * from the insights; choices and preferences go back up through the props. The groups on display
 * can be older than those of the present plan, so their reasons are checked against the present
 * ones and fade when they no longer hold.
 */
import { ArrowRight } from 'lucide-react';
import { groupKey, sameGroup } from '../../../shared/edge/plan/choices';
import type { InsightsPrefs } from '../../../shared/edge/plan/insightsPrefs';
import { focusNote, heldBackText, noPlanText, verdict, whyOf } from '../../../shared/edge/plan/planTexts';
import { rulesReport } from '../../../shared/edge/plan/rulesReport';
import type { TradingPlan } from '../../../shared/edge/plan/tradingPlan';
import { useResultUnit } from '../../journal/resultUnit';
import { Button } from '../../kit/buttons/Button';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { useHeldList } from '../../kit/order/useHeldList';
import { GUIDE_GROUP, GUIDE_NAME } from '../../kit/scrollGuide/guideMarks';
import { classNames } from '../../kit/styles/classNames';
import type { ShowSimTrades } from '../../simulator/simTrades/useSimTradesWindow';
import type { ShowTrades } from '../../trades/windows/useTradesWindow';
import type { ShowGroups } from '../groups/groupSectionProps';
import type { Insights } from '../model/workOutInsights';
import { OwnCombos } from './OwnCombos';
import { PlanComparison } from './PlanComparison';
import { PlanGroup } from './PlanGroup';
import styles from './RulesReport.module.css';
import type { PlanChoices } from './usePlanChoices';

type RulesReportProps = {
  insights: Insights;
  choices: PlanChoices;
  /**
   * Takes a function of the preferences, so that a change builds on the latest ones and not on
   * those the insights were worked out from.
   */
  setPrefs: (change: (prefs: InsightsPrefs) => InsightsPrefs) => void;
  show: ShowTrades;
  showSim: ShowSimTrades;
  showGroups: ShowGroups;
  /**
   * Reached only with a picked plan, as its button is disabled otherwise.
   */
  onTryPlan: (plan: TradingPlan) => void;
};

/**
 * Heading and scroll guide share it, so the two names can't drift apart.
 */
const TITLE = 'Rules report';

/** The plan that would have paid best: its rules with their reasons, its groups, and what it would have made. */
export function RulesReport(props: RulesReportProps) {
  const { insights, choices, setPrefs, show, showSim, showGroups, onTryPlan } = props;
  const { format } = useResultUnit();
  const { prefs, timing, sizing, limit, leastRisk, shown } = insights;
  // The rules are listed from plan in either case. What needs a finished run, such as the
  // comparison and the button to simulate, goes by picked.
  const { plan, picked } = shown;
  // Two versions of the groups are in play from here: groups is what the lists display,
  // shown.groups is what the plan has now. Both list sections need areaProps, as they show the
  // same held list.
  const { list: groups, areaProps } = useHeldList(shown.groups);
  // The partial exit on offer goes before the one that paid, which is used only when there is none
  // on offer. hasPlan lets the lines tell a plan without a certain rule from no plan at all.
  const lines = rulesReport(plan, {
    sizing: sizing.sizing,
    measured: sizing.measured,
    minTrades: prefs.minTrades,
    limit,
    averageRisk: sizing.averageRisk,
    leastRisk,
    frequency: timing.frequency,
    lossRules: timing.dayRules.loss,
    profitRules: timing.dayRules.profit,
    partial: timing.partials.offered ?? timing.partials.pays,
    earlyExits: timing.partials.earlyExits,
    offers: shown.offers,
    hasPlan: picked !== null,
    format,
  });

  // Besides wording the verdict and showing the reset, this keeps the verdict's paragraph
  // rendered, though empty, when the trader's choices leave no plan.
  const hasOwnGroups = prefs.planChoices.length > 0;
  // Comes from the displayed groups, so that the note fits the list above it.
  const mustBeInAll = focusNote(groups.focus, insights.dimensions);
  // Compares the two notes as texts. As long as both lists lead to the same note it stays plain,
  // even if the groups themselves differ; otherwise it stays in place and is styled as outdated.
  const mustStillBe = focusNote(shown.groups.focus, insights.dimensions) === mustBeInAll;

  // Draws either list from the held groups, so a place passed to showGroups counts in the same
  // list that is on screen. A reason holds while the group is in the present plan or among the
  // trader's choices, compared by sameGroup. Say focus displays A and B, the plan now has only A,
  // and there are no choices: B keeps its row and its choice button, but its reason is styled as
  // outdated.
  const groupList = (state: 'focus' | 'avoid', kicker: string) =>
    groups[state].length === 0 ? (
      <p className="none">—</p>
    ) : (
      <ul>
        {groups[state].map((group, place) => (
          <PlanGroup
            key={groupKey(group)}
            group={group}
            choices={choices}
            why={whyOf(group, state, prefs.planChoices, prefs.minTrades)}
            isWhyTrue={[...shown.groups[state], ...prefs.planChoices].some((one) => sameGroup(one, group))}
            format={format}
            onOpen={() => showGroups(kicker, groups[state], place)}
          />
        ))}
      </ul>
    );

  // Without a picked plan, the text in place of the comparison depends on whether the trader's own
  // groups stand in the way or no plan would have paid anyway. The reset empties planChoices
  // alone: the spread carries the other preferences over, so the trader's own combinations stay in
  // the list.
  return (
    <section
      aria-labelledby="rules-report"
      className={`part ${styles.report}`}
      {...{ [GUIDE_NAME]: TITLE, [GUIDE_GROUP]: 'Plan' }}
    >
      <header>
        <h2 id="rules-report">{TITLE}</h2>
        <div className="tools">
          <Button
            disabled={!picked}
            title={picked ? undefined : 'There is no plan yet'}
            onClick={() => onTryPlan(plan)}
          >
            Simulate this plan
            <ArrowRight aria-hidden />
          </Button>
        </div>
      </header>
      <div className="card">
        <div className={styles.halves}>
          <dl className={styles.rules}>
            {lines.map(({ term, value, money, why }) => (
              <div key={term}>
                <dt>{term}</dt>
                <dd>
                  {value}
                  {money && <small>{money}</small>}
                  {why && <small>{why}</small>}
                </dd>
              </div>
            ))}
          </dl>
          {picked ? (
            <PlanComparison picked={picked} show={show} showSim={showSim} />
          ) : (
            <p className={styles.without}>
              {insights.isHeldBack
                ? heldBackText(shown.beatenByFewerThan)
                : noPlanText(shown.hasLost, insights.isRiskHigh)}
            </p>
          )}
        </div>
        {(picked || hasOwnGroups) && (
          <p className={styles.verdict}>
            {picked && (
              <>
                {verdict(picked.asTraded, picked.planned, picked.gains, hasOwnGroups)} Focus and avoid come from these
                same trades, so expect less from them in future.
              </>
            )}
          </p>
        )}
        <div className={styles.thirds}>
          <section {...areaProps}>
            <h3>
              Focus on <span className="muted">(trade only these)</span>
            </h3>
            {groupList('focus', 'Focus on')}
            {mustBeInAll && <p className={classNames('small muted', !mustStillBe && styles.outdated)}>{mustBeInAll}</p>}
          </section>
          <section {...areaProps}>
            <h3>
              Avoid <span className="muted">(skipped in the simulation)</span>
            </h3>
            {groupList('avoid', 'Avoid')}
          </section>
          <OwnCombos
            insights={insights}
            choices={choices}
            setPrefs={setPrefs}
            onOpen={(groups, place) => showGroups('Your combinations', groups, place)}
          />
        </div>
        <p className="small muted">
          Click Focus / Neutral / Avoid on a group, here, in Strongest and weakest or in Combinations, to set it
          yourself; the plan and its figures follow.{' '}
          {hasOwnGroups && (
            <LinkButton onClick={() => setPrefs((prefs) => ({ ...prefs, planChoices: [] }))}>
              Reset to suggested
            </LinkButton>
          )}
        </p>
      </div>
    </section>
  );
}
