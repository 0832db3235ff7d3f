import { chartKey, type ReplayChart, type StudyChart } from '../../../shared/settings/study';
import { findContract, isExpiry, twinOf } from '../../../shared/trades/contracts';

/**
 * The charts that could replay trades of these symbols, the likeliest first: those on the account, then the ones seen
 * last. Without any, every connected chart is offered, first those of the symbols' micro or full-size twins.
 */
export function chartChoices(
  charts: readonly StudyChart[],
  symbols: readonly string[],
  account: string | undefined,
): StudyChart[] {
  const connected = charts.filter((chart) => chart.connected);
  const likeliest = connected.toSorted(
    (a, b) =>
      Number(b.account === account) - Number(a.account === account) ||
      Number(b.lastSeen > a.lastSeen) - Number(b.lastSeen < a.lastSeen),
  );
  const showing = (roots: readonly string[]) =>
    roots.flatMap((root) => likeliest.filter((chart) => shows(chart, root)));
  const own = showing(symbols);
  const twins = showing(symbols.flatMap((symbol) => twinOf(symbol) ?? []));
  const offered = own.length > 0 ? own : [...twins, ...connected];
  return [...new Map(offered.map((chart) => [chartKey(chart), chart])).values()];
}

/** What requests name the chart by. */
export function refOf({ symbol, account, folder }: ReplayChart): ReplayChart {
  return { symbol, account, folder };
}

function shows({ symbol, tradeSymbol }: StudyChart, root: string): boolean {
  return isContractOf(symbol, root) || isContractOf(tradeSymbol, root);
}

/** Whether a chart's symbol, such as "ESZ24.CME", is a contract of a trade's symbol. */
export function isContractOf(chartSymbol: string, root: string): boolean {
  const [contract = ''] = chartSymbol.toUpperCase().split(/[.\-_ ]/);
  const wanted = root.toUpperCase();
  if (wanted === '' || !contract.startsWith(wanted)) return false;
  // A trade of a product that isn't known has its whole contract for a symbol.
  return isExpiry(contract.slice(wanted.length)) || (contract === wanted && !findContract(wanted));
}
