import { notBuilt } from '../notBuilt';
import type { AppThunk } from '../store/AppStore';

/** Asks for a mail with a reset link. Resolves with nothing when no answer came. */
export const resetPasswordLink: (email: string) => AppThunk<Promise<boolean | undefined>> = () =>
  notBuilt('resetPasswordLink');
