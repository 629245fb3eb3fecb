import { notBuilt } from '../notBuilt';
import type { AppThunk } from '../store/AppStore';

/** The driver's own sign-out: through the end-of-shift questions when there are any. */
export const beginLogOutQP: () => AppThunk<Promise<void>> = () => notBuilt('beginLogOutQP');
