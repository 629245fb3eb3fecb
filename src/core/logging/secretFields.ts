/**
 * Members that hold a secret, wherever they stand. Log lines and rejection texts show them as "...".
 * A subsystem that brings a new kind of secret adds its name here.
 */
export const secretFieldNames: readonly string[] = [
  'token',
  'accessToken',
  'idToken',
  'refreshToken',
  'access_token',
  'id_token',
  'refresh_token',
  'password',
  'userPwd',
  'userManagementAuthToken',
  'changePasswordTokens',
  'securityToken',
  'client_secret',
  'encrypt_key',
  'Authorization',
  'set-cookie',
];

/** Values of saved slices that go to the secure store and never into the plain saved state. */
export const savedSecrets: readonly { slice: string; path: readonly string[] }[] = [
  { slice: 'auth', path: ['accessToken'] },
  { slice: 'auth', path: ['idToken'] },
  { slice: 'auth', path: ['userPwd'] },
  { slice: 'auth', path: ['userManagementAuthToken'] },
  { slice: 'auth', path: ['changePasswordTokens'] },
  { slice: 'auth', path: ['auth0ConfigChangePassword'] },
  { slice: 'pubnub', path: ['token'] },
  { slice: 'pubnub', path: ['channelInfo', 'securityToken'] },
  { slice: 'pubnub', path: ['persistentChannelInfo', 'securityToken'] },
  { slice: 'conversations', path: ['user', 'token'] },
  { slice: 'conversations', path: ['user', 'password'] },
];
