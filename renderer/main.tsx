import './kit/controls/global.css';
import './app/finder/flash.css';
import { createRoot } from 'react-dom/client';
import { App } from './app/App';

const root = document.getElementById('root');
if (root === null) throw new Error('Root element #root not found');

createRoot(root).render(<App />);
