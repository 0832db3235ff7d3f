import './app/finder/flash.css';
import { createRoot } from 'react-dom/client';
import { App } from './app/App';
import { UnsavedChangeNotice } from './app/UnsavedChangeNotice';
import { logUncaught } from './app/uncaught';
import { TableOrderContext } from './journal/print/trading/tableOrder';
import { inTableOrder } from './trades/sorting/inTableOrder';

logUncaught();
const root = document.getElementById('root');
if (root === null) throw new Error('Root element #root not found');

createRoot(root).render(
  <TableOrderContext value={inTableOrder}>
    <App />
    <UnsavedChangeNotice />
  </TableOrderContext>,
);
