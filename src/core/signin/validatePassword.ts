import { notBuilt } from '../notBuilt';
import type { AppThunk } from '../store/AppStore';

/** Checks the present password before the driver may choose a new one. */
export const validatePassword: (password: string) => AppThunk<Promise<void>> = () =>
  notBuilt('validatePassword');
