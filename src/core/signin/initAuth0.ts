import { notBuilt } from '../notBuilt';
import type { AppThunk } from '../store/AppStore';

/** Takes over the identity provider of the chosen environment and renews the tokens of a running session. */
export const initAuth0: () => AppThunk<Promise<void>> = () => notBuilt('initAuth0');
