/*
 * Renders the sample page into the element with the id root, and throws if there is none.
 */
import '../kit/styles/global.css';
import { createRoot } from 'react-dom/client';
import { PartsPage } from './PartsPage';

const root = document.getElementById('root');
if (root === null) throw new Error('Root element #root not found');

createRoot(root).render(<PartsPage />);
