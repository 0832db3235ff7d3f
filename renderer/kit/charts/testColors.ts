import type { ChartColors } from './chartColors';

/** For charts that are built in a test. */
export const TEST_COLORS: ChartColors = {
  profit: '#0f0',
  loss: '#f00',
  accent: '#0f0',
  profitText: '#0f0',
  lossText: '#f00',
  accentText: '#0f0',
  warning: '#ff0',
  text: '#fff',
  muted: '#999',
  border: '#333',
  surface: '#222',
  font: 'Arial',
};
