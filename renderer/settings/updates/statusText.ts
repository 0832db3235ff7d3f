/*
 * Turns an update status into the sentence shown beside the check button. There is no default
 * case, so under strict checks a new state without a sentence is a compile error.
 */
import type { UpdateStatus } from '../../../shared/settings/updates';

export function statusText(status: UpdateStatus): string {
  switch (status.state) {
    case 'unsupported':
      // The back end's own reason wins over the general one.
      return status.message ?? 'Updates work in the installed journal only.';
    case 'idle':
      return 'Not checked yet.';
    case 'checking':
      return 'Checking…';
    case 'none':
      return `You have the latest version. Last checked ${new Date(status.checkedAt).toLocaleString()}.`;
    case 'available':
      return `Version ${status.version} is available.`;
    case 'downloading':
      return `Downloading version ${status.version}… ${status.percent}%`;
    case 'ready':
      return `Version ${status.version} is ready to install.`;
    case 'error':
      return status.message;
  }
}
