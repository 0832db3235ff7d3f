import { TriangleAlert } from 'lucide-react';
import { type ComponentType, type FunctionComponent, useEffect, useState } from 'react';
import { EmptyState } from '../messages/EmptyState';

const scripts: (() => Promise<void>)[] = [];

/**
 * A component in a script of its own, for which the start of the program doesn't wait. `Meanwhile` stands in its place
 * until the script is there, which it nearly always is before anyone needs it.
 */
export function ownScript<Props extends object>(
  load: () => Promise<FunctionComponent<Props>>,
  Meanwhile: ComponentType<Props> = Coming,
): FunctionComponent<Props> {
  let Part: FunctionComponent<Props> | null = null;
  let arrival: Promise<void> | null = null;

  function fetchOnce(): Promise<void> {
    arrival ??= load().then(
      (loaded) => {
        Part = loaded;
      },
      (error) => {
        // Whoever needs it next asks again.
        arrival = null;
        throw error;
      },
    );
    return arrival;
  }
  scripts.push(fetchOnce);

  return function OwnScript(props: Props) {
    // Asked for with the first drawing, so that it comes while the rest of the window is drawn.
    const [coming] = useState(fetchOnce);
    const [, setHere] = useState(Part !== null);
    const [failed, setFailed] = useState(false);
    useEffect(() => {
      void coming.then(
        () => setHere(true),
        (error) => {
          setFailed(true);
          // For the log.
          throw error;
        },
      );
    }, [coming]);
    if (failed) return <ScriptMissing />;
    return Part ? <Part {...props} /> : <Meanwhile {...props} />;
  };
}

function Coming() {
  return <div aria-busy="true" />;
}

/** The program's files are damaged, or were replaced while it ran. */
function ScriptMissing() {
  return (
    <EmptyState icon={TriangleAlert} title="This part couldn’t be loaded" failed>
      Your trades are safe. Restart the app. If that doesn’t help, install it again.
    </EmptyState>
  );
}

/** Fetches all scripts that are still to come, one at a time, whenever the window has nothing else to do. */
export async function fetchOtherScripts(): Promise<void> {
  for (const fetchOnce of scripts) {
    await new Promise((idle) => requestIdleCallback(idle));
    // Where it is needed it is asked for again, and the trader is told.
    await fetchOnce().catch(() => {});
  }
}
