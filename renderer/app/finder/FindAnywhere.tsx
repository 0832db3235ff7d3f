/*
 * Holds whether the finder is open and mounts it just for that time, so each opening starts with
 * an empty query. The jump and its notice live here because they outlast the finder, which is
 * closed before the jump begins.
 */
import { SearchX } from 'lucide-react';
import { useState } from 'react';
import type { PageId } from '../../journal/pages';
import { Notice } from '../../kit/messages/Notice';
import { useShortcut } from '../useShortcut';
import { Finder } from './Finder';
import { useFindJump } from './useFindJump';

/** Opens the finder on its keys, and takes the trader to what was picked. */
export function FindAnywhere({ navigate }: { navigate: (page: PageId) => void }) {
  const [finding, setFinding] = useState(false);
  const { jumpTo, notice } = useFindJump(navigate);
  useShortcut('find', () => setFinding(true));
  return (
    <>
      {finding && <Finder onPick={jumpTo} onClose={() => setFinding(false)} />}
      {notice && (
        <Notice ok icon={SearchX}>
          {notice}
        </Notice>
      )}
    </>
  );
}
