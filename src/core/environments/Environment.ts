/** Settings of the identity provider that a driver signs in with. */
export interface Auth0Config {
  /** Host of the tenant. Only one that is reached otherwise than by https names its scheme. */
  domain: string;
  clientId: string;
  audience: string;
  scope: string;
}

/** Settings of one user store that takes new passwords. */
export interface ChangePasswordConfig {
  /** Base address of the tenant, scheme included. */
  domain: string;
  clientId: string;
  client_secret: string;
  audience: string;
  grant_type: string;
  userManagementDomain: string;
}

/** Settings of the chat service. */
export interface MessagingConfig {
  host: string;
  port: number;
  encrypt_key: string;
  api_url: string;
}

/** One deployment that the app can talk to. */
export interface Environment {
  /** Shown to the driver, and the only part that is saved. */
  name: string;
  /** Base address of the driver BFF. */
  driverBFF: string;
  auth0Config?: Auth0Config;
  /** Entry 0 serves the accounts of the older platform, entry 1 those of the fleet platform. */
  auth0ConfigChangePassword?: readonly [ChangePasswordConfig, ChangePasswordConfig];
  messagingConfig?: MessagingConfig;
}
