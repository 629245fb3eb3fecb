import { appConstants } from '@/core/constants/appConstants';

/** The identity provider's databases. A sign-in tries the first, then the one of the older platform. */
export const auth0Realms = appConstants.auth0Realms;

export type Auth0Realm = (typeof auth0Realms)[keyof typeof auth0Realms];

export const socialConnections = { google: 'google-oauth2', morvesta: 'MorvestaAD' } as const;

export type SocialConnection = (typeof socialConnections)[keyof typeof socialConnections];
