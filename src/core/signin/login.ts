import { notBuilt } from '../notBuilt';
import type { AppThunk } from '../store/AppStore';
import type { Auth0Realm } from './auth0Realms';

/** The outcome is in the session slice. The realm is "UM-quillon" when none is given. */
export const login: (userName: string, password: string, realm?: Auth0Realm) => AppThunk<Promise<void>> =
  () => notBuilt('login');
