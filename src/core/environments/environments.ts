import type { Environment } from './Environment';

const localHost = process.env.EXPO_PUBLIC_LOCAL_SERVICES ?? 'http://localhost:8787';

/** The services that run on the developer's own machine. They hold no real account, so nothing here is secret. */
const local: Environment = {
  name: 'Local',
  driverBFF: localHost,
  auth0Config: {
    domain: localHost.replace(/^https?:\/\//, ''),
    clientId: 'corvanta-local',
    audience: 'corvanta-driver',
    scope: 'openid profile email offline_access',
  },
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

/** The environment of that name, or the default one. */
export function findEnvironment(name: string | undefined): Environment {
  return environments.find((environment) => environment.name === name) ?? environments[0];
}
