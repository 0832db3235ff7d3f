import { expect, it } from 'vitest';
import { parseColor } from './parseColor';

it.each([
  ['#0f0', { h: 120, s: 1, l: 0.5 }],
  [' #FF00FF ', { h: 300, s: 1, l: 0.5 }],
  ['#333333', { h: 0, s: 0, l: 0.2 }],
  ['rgb(255 0 0 / 50%)', { h: 0, s: 1, l: 0.5 }],
  ['RGBA(0, 51, 102, 1)', { h: 210, s: 1, l: 0.2 }],
  ['rgb(100% 0% 0%)', null],
  ['hsl(120 100% 50%)', null],
  ['#12345', null],
  ['', null],
])('reads %s', (text, color) => expect(parseColor(text)).toEqual(color));
