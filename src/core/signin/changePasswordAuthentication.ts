import { notBuilt } from '../notBuilt';
import type { AppThunk } from '../store/AppStore';

/** Resolves with whether the new password was accepted. */
export const changePasswordAuthentication: (newPassword: string) => AppThunk<Promise<boolean>> = () =>
  notBuilt('changePasswordAuthentication');
