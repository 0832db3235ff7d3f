/*
 * Checks that the plus sign depends on the text as rounded, not on the value alone.
 */
import { expect, it } from 'vitest';
import { formatCurrency, formatPercent } from '../../shared/values/format';
import { signed } from './signed';

// 0.004 rounds to $0.00 and gets no plus, but as 0.4% it does.
it.each([
  { value: 12.5, format: formatCurrency, text: '+$12.50' },
  { value: 0, format: formatCurrency, text: '$0.00' },
  { value: -3, format: formatCurrency, text: '-$3.00' },
  { value: 0.004, format: formatCurrency, text: '$0.00' },
  { value: 0.004, format: formatPercent, text: '+0.4%' },
])('writes $value as $text', ({ value, format, text }) => expect(signed(value, format)).toBe(text));
