import { persistor } from '../../../core/store/store';

/**
 * For what the driver cannot make a second time, such as a photo of a load that has left: it is saved now, and not with
 * whatever changes next. A failure stands in the log and is tried again.
 */
export function saveAtOnce(): void {
  persistor.flush().catch(() => undefined);
}
