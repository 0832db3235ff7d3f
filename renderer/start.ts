import './kit/styles/global.css';
import { askAhead } from '../bridge/client';

// A long list is on its way while the window's own script, which is large, is loaded and run.
askAhead('listTrades');
void import('./main');
