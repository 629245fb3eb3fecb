import { notBuilt } from '../notBuilt';

export const saveRefreshToken: (refreshToken: string) => Promise<void> = () => notBuilt('saveRefreshToken');

export const clearRefreshToken: () => Promise<void> = () => notBuilt('clearRefreshToken');
