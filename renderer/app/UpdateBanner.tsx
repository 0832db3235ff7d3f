/*
 * Shows at most one row, chosen by the update state: an offer, a running download, a finished one
 * or a failure. Ignoring stores the version, which hides both its offer and its failure; putting
 * off is kept in this component's state and hides just the finished download.
 */
import { Download, TriangleAlert } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { kestrune } from '../../bridge/client';
import { Button } from '../kit/buttons/Button';
import { useIgnoredVersion } from '../settings/updates/updatePreferences';
import { useUpdateStatus } from '../settings/updates/useUpdateStatus';
import styles from './UpdateBanner.module.css';

/** A row above everything that offers a new version as soon as there is one. */
export function UpdateBanner() {
  const latest = useUpdateStatus();
  // Follows the latest status except during a check. Setting state while rendering makes React
  // render again at once, and the comparison below ends that, provided the hook returns the same
  // object until the status changes.
  const [status, setStatus] = useState(latest);
  // An offer stays while the feed is asked again, so that neither the page nor the button moves under the pointer.
  if (latest !== status && latest.state !== 'checking') setStatus(latest);
  const [ignored, setIgnored] = useIgnoredVersion();
  const [isPutOff, setPutOff] = useState(false);

  if (status.state === 'available' && status.version !== ignored) {
    return (
      <Row>
        <p>
          Kestrune Trading Journal <b>{status.version}</b> is available.
        </p>
        <Button kind="primary" onClick={() => kestrune.downloadUpdate()}>
          Update
        </Button>
        <Button onClick={() => setIgnored(status.version)}>Ignore</Button>
      </Row>
    );
  }
  // An ignored version still shows here while it downloads. The bar is hidden from screen readers
  // because the text already gives the percentage.
  if (status.state === 'downloading') {
    return (
      <Row>
        <p>
          Downloading <b>{status.version}</b>… {status.percent}%
        </p>
        <progress max={100} value={status.percent} aria-hidden="true" />
      </Row>
    );
  }
  if (status.state === 'ready' && !isPutOff) {
    return (
      <Row>
        <p>
          <b>{status.version}</b> is ready. The journal closes and opens again to finish.
        </p>
        <Button kind="primary" busy={status.installing} onClick={() => kestrune.installUpdate()}>
          Restart and update
        </Button>
        {!status.installing && <Button onClick={() => setPutOff(true)}>Later</Button>}
      </Row>
    );
  }
  // Without a version it was the check that failed; Settings shows that.
  if (status.state === 'error' && status.version !== undefined && status.version !== ignored) {
    // As constants, they keep their narrowed types inside the click handler.
    const { message, version } = status;
    return (
      <Row failed>
        <p>{message}</p>
        <Button kind="primary" onClick={() => kestrune.downloadUpdate()}>
          Try again
        </Button>
        <Button onClick={() => setIgnored(version)}>Ignore</Button>
      </Row>
    );
  }
  return null;
}

/**
 * A failure is an alert, which screen readers announce at once; the other rows use the more polite
 * status role.
 */
function Row({ failed = false, children }: { failed?: boolean; children: ReactNode }) {
  const Icon = failed ? TriangleAlert : Download;
  return (
    <div role={failed ? 'alert' : 'status'} className={failed ? `${styles.row} ${styles.failed}` : styles.row}>
      <Icon aria-hidden="true" />
      {children}
    </div>
  );
}
