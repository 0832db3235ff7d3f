/** The colours and the font that a chart is built with. */
export type ChartColors = {
  /** Lines, bars and fills; what is written in these colours takes the readable twins below. */
  profit: string;
  loss: string;
  accent: string;
  profitText: string;
  lossText: string;
  accentText: string;
  warning: string;
  text: string;
  muted: string;
  border: string;
  /** Behind what floats. */
  surface: string;
  font: string;
};

/** Reads them as the page has them at this moment. */
function readChartColors(): ChartColors {
  const style = getComputedStyle(document.documentElement);
  const token = (name: string) => style.getPropertyValue(name).trim();
  const color = (name: string) => asHex(token(name));
  return {
    profit: color('--profit'),
    loss: color('--loss'),
    accent: color('--accent'),
    profitText: color('--profit-text'),
    lossText: color('--loss-text'),
    accentText: color('--accent-text'),
    warning: color('--warning'),
    text: color('--text'),
    muted: color('--text-muted'),
    border: color('--border-strong'),
    surface: color('--surface-overlay'),
    font: token('--font-mono'),
  };
}

let known: { themeKey: string; colors: ChartColors } | undefined;

/** The colours of the page's look, read once for all of its charts. */
export function chartColors(themeKey: string): ChartColors {
  if (known?.themeKey !== themeKey) known = { themeKey, colors: readChartColors() };
  return known.colors;
}

/** Zero counts as profit. */
export function signColor(colors: ChartColors, value: number): string {
  return value < 0 ? colors.loss : colors.profit;
}

/** The charting library can't fade a mixed colour or one of the system's names: a painted pixel tells what it is. */
function asHex(color: string): string {
  if (color.startsWith('#')) return color;
  // An `OffscreenCanvas` doesn't know the colours of the system's contrast theme.
  const context = document.createElement('canvas').getContext('2d', { willReadFrequently: true });
  if (!context) return color;
  context.fillStyle = color;
  context.fillRect(0, 0, 1, 1);
  const [red = 0, green = 0, blue = 0] = context.getImageData(0, 0, 1, 1).data;
  return `#${[red, green, blue].map((part) => part.toString(16).padStart(2, '0')).join('')}`;
}
