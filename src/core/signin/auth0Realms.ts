import { appConstants } from '../constants/appConstants';

/** The identity provider's databases. A sign-in tries the first, then the one of the older platform. */
export const auth0Realms = appConstants.auth0Realms;

export type Auth0Realm = (typeof auth0Realms)[keyof typeof auth0Realms];
