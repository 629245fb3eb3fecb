import { notBuilt } from '../notBuilt';
import type { AppThunk } from '../store/AppStore';
import type { SocialConnection } from './socialConnections';

export const socialLogin: (connection: SocialConnection) => AppThunk<Promise<void>> = () =>
  notBuilt('socialLogin');
