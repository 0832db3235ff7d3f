/*
 * Starts the window: it sets up logging, finds the root element and draws the app into it. The
 * notices stand outside the error boundary, so they stay when the app inside it fails and
 * `JournalNotShown` takes its place.
 */
import './app/finder/flash.css';
import { createRoot } from 'react-dom/client';
import { kestrune } from '../bridge/client';
import { setMonthFirst } from '../shared/time/dateFormat';
import { App } from './app/App';
import { FullDriveNotice } from './app/FullDriveNotice';
import { JournalNotShown } from './app/JournalNotShown';
import { UnsavedChangeNotice } from './app/UnsavedChangeNotice';
import { logUncaught } from './app/uncaught';
import { TableOrderContext } from './journal/print/trading/tableOrder';
import { ErrorBoundary } from './kit/messages/ErrorBoundary';
import { inTableOrder } from './trades/sorting/inTableOrder';

logUncaught();
const root = document.getElementById('root');
// Narrows `root` for `createRoot`, which can't draw without an element.
if (root === null) throw new Error('Root element #root not found');

createRoot(root).render(
  <TableOrderContext value={inTableOrder}>
    <ErrorBoundary name="Window" instead={<JournalNotShown />}>
      <App />
    </ErrorBoundary>
    <UnsavedChangeNotice />
    <FullDriveNotice />
  </TableOrderContext>,
);

// Drawing doesn't wait for this answer.
void kestrune.isMonthFirst().then(setMonthFirst);
