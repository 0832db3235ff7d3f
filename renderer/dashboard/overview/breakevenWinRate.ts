/** The share of trades to win at which average winners and losers cancel out. */
export function breakevenWinRate(averageWinner: number | null, averageLoser: number | null): number | null {
  if (averageWinner === null || averageLoser === null) return null;
  const loss = Math.abs(averageLoser);
  const both = averageWinner + loss;
  return both > 0 ? loss / both : null;
}
