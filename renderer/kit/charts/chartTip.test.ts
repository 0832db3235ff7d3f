import { expect, it } from 'vitest';
import { chartTip } from './chartTip';

it('shows names from files as text', () => {
  expect(chartTip('<img src=x onerror="a()">', "R&D 'A'")).toBe(
    '<span class="muted">&lt;img src=x onerror=&quot;a()&quot;&gt;</span><br><b>R&amp;D &#39;A&#39;</b>',
  );
});
