/** Settings of the identity provider that a driver signs in with. */
export interface Auth0Config {
  /** Host of the tenant, with the scheme only if that is not https. */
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
  /** Only for a provider that requires it, since everybody who has the app can read it. */
  client_secret?: string;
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

/** Where the base maps come from. A public map takes the place of each that is not named. */
export interface MapSources {
  /** Addresses of MapLibre styles. */
  lightStyle?: string;
  darkStyle?: string;
  satelliteStyle?: string;
  /** Templates with {z}, {x} and {y}, for a company whose maps are OpenStreetMap's pictures. */
  lightTiles?: string;
  darkTiles?: string;
}

/** One deployment that the app can talk to. */
export interface Environment {
  /** Shown to the driver, and the only part that is saved. */
  name: string;
  /** Base address of the driver BFF. */
  driverBFF: string;
  /** Address of the real-time service; absent for the public one of its makers. */
  realTimeService?: string;
  auth0Config?: Auth0Config;
  /** Entry 0 serves the accounts of the older platform, entry 1 those of the fleet platform. */
  auth0ConfigChangePassword?: readonly [ChangePasswordConfig, ChangePasswordConfig];
  messagingConfig?: MessagingConfig;
  map?: MapSources;
  /** For a deployment whose eco trips are a recording: their last day, such as "2022-09-28". */
  mockDate?: { endDate: string };
}

const localHost = process.env.EXPO_PUBLIC_LOCAL_SERVICES || 'http://localhost:8787';

const localUserManagement = (clientId: string, userManagementDomain: string): ChangePasswordConfig => ({
  domain: localHost,
  clientId,
  client_secret: 'local',
  audience: 'corvanta-accounts',
  grant_type: 'http://auth0.com/oauth/grant-type/password-realm',
  userManagementDomain,
});

/** The services that run on the developer's own machine. They hold no real account, so nothing here is secret. */
const local: Environment = {
  name: 'Local',
  driverBFF: localHost,
  map: {
    lightStyle: `${localHost}/map/styles/light`,
    darkStyle: `${localHost}/map/styles/dark`,
    satelliteStyle: `${localHost}/map/styles/satellite`,
  },
  realTimeService: localHost,
  auth0Config: {
    domain: localHost,
    clientId: 'corvanta-local',
    audience: 'corvanta-driver',
    scope: 'openid profile email offline_access',
  },
  auth0ConfigChangePassword: [
    localUserManagement('local-um0', `${localHost}/um/users/`),
    localUserManagement('local-um1', `${localHost}/um`),
  ],
  messagingConfig: { host: 'localhost', port: 8787, encrypt_key: '', api_url: `${localHost}/chat` },
};

/**
 * The deployments that this build knows; entry 0 is the default. Every one but "Local" comes from the build
 * setting `EXPO_PUBLIC_ENVIRONMENTS`, a JSON list of records, so that no secret lies in the repository.
 */
export const environments: readonly [Environment, ...Environment[]] = readEnvironments(
  process.env.EXPO_PUBLIC_ENVIRONMENTS,
);

function readEnvironments(setting: string | undefined): readonly [Environment, ...Environment[]] {
  if (!setting) return [local];
  const [first, ...others] = JSON.parse(setting) as Environment[];
  return first ? [first, ...others] : [local];
}

/** The environment with this identity provider, or the default one. */
export function environmentOfSignIn(auth0Config: Auth0Config | undefined): Environment {
  const isOfSignIn = ({ auth0Config: own }: Environment) =>
    own?.domain === auth0Config?.domain && own?.clientId === auth0Config?.clientId;
  return environments.find(isOfSignIn) ?? environments[0];
}

/** The environment of that name, or the default one. */
export function findEnvironment(name: string | undefined): Environment {
  return environments.find((environment) => environment.name === name) ?? environments[0];
}
