/*
 * Renders the rule fields to static markup and checks what the text holds: which buttons are
 * disabled, and whether the question about the daily limit is there.
 */
import { renderToStaticMarkup } from 'react-dom/server';
import { expect, it } from 'vitest';
import { DEFAULT_PRESET_RULES } from '../../../shared/prop/presetRules';
import { PropRulesFields } from './PropRulesFields';

/**
 * Lays the changes over the default rules, so a test names just the fields that it is about.
 */
const shown = (changes: Partial<typeof DEFAULT_PRESET_RULES>) =>
  renderToStaticMarkup(<PropRulesFields rules={{ ...DEFAULT_PRESET_RULES, ...changes }} onChange={() => {}} />);

it('takes no more payout caps and scaling steps than rules can hold', () => {
  const steps = (count: number) => Array.from({ length: count }, (_, step) => ({ profit: step, contracts: 1 }));
  // Counts the button tags with a disabled attribute; no match gives null, hence the 0.
  const disabled = (markup: string) => markup.match(/<button[^>]* disabled/g)?.length ?? 0;
  expect(disabled(shown({ payoutCaps: Array(49).fill(1000), fundedScaling: steps(49) }))).toBe(0);
  // One for each of the two lists that are full at 50 entries.
  expect(disabled(shown({ payoutCaps: Array(50).fill(1000), fundedScaling: steps(50) }))).toBe(2);
});

it('asks what a daily loss limit does while either phase has one', () => {
  const question = 'At the daily loss limit';
  // The funded phase keeps its default limit here, which must not be null for this to hold.
  expect(shown({ dailyLossLimit: null })).toContain(question);
  expect(shown({ dailyLossLimit: null, fundedDailyLossLimit: null })).not.toContain(question);
});
