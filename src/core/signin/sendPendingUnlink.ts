import { notBuilt } from '../notBuilt';
import type { AppThunk } from '../store/AppStore';

/** Sends the unlink that a sign-out kept, if there is one. It never rejects: the next try comes soon. */
export const sendPendingUnlink: () => AppThunk<Promise<void>> = () => notBuilt('sendPendingUnlink');
