import { startKestrune } from './host/startUp';
import { MissingPartError } from './platform/desktopHost';

try {
  const running = await startKestrune();
  if (running !== null) {
    for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const) process.on(signal, () => void running.close());
    await running.closed;
  }
  process.exit(0);
} catch (error) {
  // What the machine lacks is said in one line; anything else is a fault and keeps its stack.
  console.error(error instanceof MissingPartError ? error.message : error);
  process.exit(1);
}
