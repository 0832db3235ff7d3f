import { expect, it } from 'vitest';
import { DEFAULT_PRESET_RULES } from '../../../shared/prop/presetRules';
import { copyOfPreset, presetFacts } from './presetEdits';

const preset = { id: 'p1', name: 'Firm A', rules: DEFAULT_PRESET_RULES };

it('names a copy so that an account can take its name as its firm', () => {
  expect(copyOfPreset('p2', preset)).toEqual({ ...preset, id: 'p2', name: 'Firm A (copy)' });
  expect(copyOfPreset('p2', { ...preset, name: 'A'.repeat(80) }).name).toBe(`${'A'.repeat(73)} (copy)`);
});

it('sums a preset up', () => {
  expect(presetFacts(preset)).toBe('$50,000 · $2,000 EOD');
  const rules = { ...DEFAULT_PRESET_RULES, drawdown: 2500.5, drawdownMode: 'intraday' as const };
  expect(presetFacts({ ...preset, rules })).toBe('$50,000 · $2,500.50 intraday');
});
