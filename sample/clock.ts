/** The sample journal's last moment: the afternoon of Wednesday 10 June 2026 in New York. */
export const SAMPLE_NOW = Date.UTC(2026, 5, 10, 19, 40);

/** Moves the clock of the process or page that it runs in. Sent to the page as text, so it stands on its own. */
export function moveClock(now: number): void {
  const RealDate = Date;
  const ahead = now - RealDate.now();
  globalThis.Date = new Proxy(RealDate, {
    construct: (target, args, made) => Reflect.construct(target, args.length > 0 ? args : [target.now() + ahead], made),
    apply: (target) => new target(target.now() + ahead).toString(),
    get: (target, name) => (name === 'now' ? () => target.now() + ahead : Reflect.get(target, name)),
  });
}
