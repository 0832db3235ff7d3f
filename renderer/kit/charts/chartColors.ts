/** The colours and the font that a chart is built with. */
export type ChartColors = {
  profit: string;
  loss: string;
  accent: string;
  text: string;
  muted: string;
  border: string;
  surface: string;
  font: string;
};

/** Reads them as the page has them at this moment. */
export function readChartColors(): ChartColors {
  const style = getComputedStyle(document.documentElement);
  const token = (name: string) => style.getPropertyValue(name).trim();
  return {
    profit: token('--profit'),
    loss: token('--loss'),
    accent: token('--accent'),
    text: token('--text'),
    muted: token('--text-muted'),
    border: token('--border-strong'),
    surface: token('--surface-overlay'),
    font: token('--font-mono'),
  };
}

/** Zero counts as profit. */
export function signColor(colors: ChartColors, value: number): string {
  return value < 0 ? colors.loss : colors.profit;
}
