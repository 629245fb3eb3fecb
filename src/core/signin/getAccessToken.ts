import { notBuilt } from '../notBuilt';

/** The token for a request to the driver BFF, renewed when it has expired. */
export const getAccessToken: () => Promise<string> = () => notBuilt('getAccessToken');
