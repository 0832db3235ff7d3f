import { createContext } from 'react';

/** What the page's filter asks for, as `filterMeaning` tells it. */
export const ListedByContext = createContext('');
