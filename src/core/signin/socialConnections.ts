export const socialConnections = { google: 'google-oauth2', morvesta: 'MorvestaAD' } as const;

export type SocialConnection = (typeof socialConnections)[keyof typeof socialConnections];
