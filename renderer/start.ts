import './kit/styles/global.css';
import { loadTrades } from '../bridge/tradeList';

// A long list is on its way while the window's own script, which is large, is loaded and run.
loadTrades().catch(() => {
  // The window's own load tries again, and tells.
});
void import('./main');
