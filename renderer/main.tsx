import './shell/controls/global.css';
import './shell/finder/flash.css';
import { createRoot } from 'react-dom/client';
import { App } from './shell/App';

const root = document.getElementById('root');
if (root === null) throw new Error('Root element #root not found');

createRoot(root).render(<App />);
