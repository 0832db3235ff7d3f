/*
 * Checks how long the program outlives its window while a backup is under way. Every case starts
 * from closedEarly, where the window is already closed and the backup stays unfinished until
 * finishBackup is called, so over goes straight to its race. The tests then settle one promise at
 * a time and look at isOver in between.
 */
import { expect, it, vi } from 'vitest';
import { inBackupTurn } from './backups/backupTurn';
import { programLife } from './programLife';

function something() {
  let happen = () => {};
  const happened = new Promise<void>((resolve) => {
    happen = resolve;
  });
  // The promise has run its callback by now, so happen is already the resolver and not the empty
  // function.
  return { happen, happened };
}

/** The program with its window closed in the middle of a backup. `next` is the one that it opens then. */
function closedEarly(next?: null) {
  const [backup, second] = [something(), something()];
  void inBackupTurn(() => backup.happened);
  // A failing showWindow is what makes life.show() count as a new start.
  const showWindow = async () => {
    throw new Error('No window is open.');
  };
  const life = programLife({ showWindow, closeWindow: async () => {} });
  const openAgain = vi.fn(async () => (next === null ? null : { closed: second.happened }));
  const isOver = vi.fn();
  void life.over({ closed: Promise.resolve() }, openAgain).then(isOver);
  return { life, openAgain, isOver, finishBackup: backup.happen, closeSecond: second.happen };
}

/**
 * A timer fires after the promise callbacks that are waiting, so a whole chain of them has run by
 * then.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));

it('goes on without a window until the backup under way is whole', async () => {
  const { isOver, finishBackup, openAgain } = closedEarly();
  await settle();
  expect(isOver).not.toHaveBeenCalled();
  finishBackup();
  await settle();
  expect(isOver).toHaveBeenCalled();
  expect(openAgain).not.toHaveBeenCalled();
});

it('opens its window again when it is started meanwhile, and then lives as long as that', async () => {
  const { life, isOver, finishBackup, openAgain, closeSecond } = closedEarly();
  await settle();
  await life.show();
  finishBackup();
  await settle();
  expect(openAgain).toHaveBeenCalledOnce();
  expect(isOver).not.toHaveBeenCalled();
  closeSecond();
  await settle();
  expect(isOver).toHaveBeenCalled();
});

it('waits for the backup also when that window is closed before it shows the page', async () => {
  const { life, isOver, finishBackup, openAgain } = closedEarly(null);
  await settle();
  await life.show();
  await settle();
  expect(openAgain).toHaveBeenCalledOnce();
  // With null there is no window to wait for: over races again at once, and only the backup can
  // end it.
  expect(isOver).not.toHaveBeenCalled();
  finishBackup();
  await settle();
  expect(isOver).toHaveBeenCalled();
});

it('waits for no backup when it is asked to end', async () => {
  const { life, isOver, finishBackup } = closedEarly();
  await life.end();
  await settle();
  expect(isOver).toHaveBeenCalled();
  finishBackup();
});
