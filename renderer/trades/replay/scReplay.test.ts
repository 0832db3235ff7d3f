/*
 * Checks which chart is brought back to live data and how a failed request is reported, with the
 * bridge's calls replaced by spies.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { kestrune } from '../../../bridge/client';
import { backToLive, goTo } from './scReplay';

const REPLAYED = { symbol: 'ESM6', account: 'Sim1', folder: 'C:/Sierra' };
/**
 * Connected and an ES contract, so that chartChoices offers it once no replayed chart is
 * remembered.
 */
const OTHER = { ...REPLAYED, symbol: 'ESU6', tradeSymbol: '', lastSeen: '', connected: true, version: '1.4.1' };
const CLOSED = { ok: false, reason: 'notConnected', message: 'Closed' } as const;

afterEach(() => vi.restoreAllMocks());

it('stops the chart replayed last, and looks for charts anew once that one is closed', async () => {
  vi.spyOn(kestrune, 'startScReplay').mockResolvedValue({ ok: true, loading: true });
  vi.spyOn(kestrune, 'getReplayCharts').mockResolvedValue([OTHER]);
  // Only the first stop finds its chart closed; later ones succeed.
  const stop = vi.spyOn(kestrune, 'stopScReplay').mockResolvedValueOnce(CLOSED).mockResolvedValue({ ok: true });

  await goTo({ chart: REPLAYED, at: '2026-06-02T09:30', checkDepth: false });
  // NQ plays no part here, because the remembered chart is the only target. The notConnected
  // answer then clears it, which lets the next call search.
  expect(await backToLive(['NQ'], undefined)).toEqual(CLOSED);
  expect(await backToLive(['ES'], undefined)).toEqual({ ok: true });
  expect(stop.mock.calls.map(([chart]) => chart.symbol)).toEqual(['ESM6', 'ESU6']);
});

it('tells why a request got no answer', async () => {
  // goTo turns the rejection into an answer, so its callers need no catch.
  vi.spyOn(kestrune, 'startScReplay').mockRejectedValue(new Error('The request failed'));
  const answer = await goTo({ chart: REPLAYED, at: '2026-06-02T09:30', checkDepth: false });
  expect(answer).toEqual({ ok: false, reason: 'failed', message: 'The request failed' });
});
