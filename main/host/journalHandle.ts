import type { Journal } from '../store/database';

/**
 * The journal as every service holds it: whatever is asked of it is done by the connection that is open at that
 * moment, so that a restore can replace the database underneath.
 */
export function journalHandle(current: () => Journal): Journal {
  const forward: ProxyHandler<Journal> = {
    get(_target, name) {
      const journal = current();
      const member: unknown = Reflect.get(journal, name, journal);
      if (typeof member !== 'function') return member;
      return (...args: unknown[]) => {
        const now = current();
        return Reflect.apply(Reflect.get(now, name, now), now, args);
      };
    },
  };
  return new Proxy(current(), forward);
}
