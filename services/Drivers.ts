import { passwordConstants } from '@/core/constants/passwordConstants';
import { claimNamespaces, userTokenClaims } from '@/core/constants/userTokenClaims';
import drivers from './data/drivers.json';
import { officeClock } from './officeClock';
import type { ServiceRequest } from './Router';

export interface Driver {
  name: string;
  username: string;
  password: string;
  /** The id on the older platform. Absent if that does not know the driver. */
  backOfficeId?: string;
  /** The ids on the fleet platform. Absent if that does not know the driver. */
  userId?: string;
  driverId?: string;
  features?: string[];
  /** "no" means that the driver still has to change his password. */
  resetPassword?: string;
  language: string;
  /** The preferences that the app has sent last. */
  preferences?: unknown;
}

const fleetRealm = 'UM-quillon';

/** The accounts of the identity provider, and the tokens that it has issued. */
export class Drivers {
  /** Seconds for which an access token is valid. */
  tokenLifetime = 86400;
  /** Whether a refresh token can be used again. Some providers allow it for a while, in case its answer was lost. */
  allowsReuse = false;
  private accounts: Driver[] = [];
  private refreshTokens = new Map<string, string>();
  private lastRefreshToken = 0;

  constructor() {
    this.reset();
  }

  reset(): void {
    officeClock.behindPhone = 0;
    this.accounts = structuredClone(drivers);
    this.refreshTokens.clear();
    this.tokenLifetime = 86400;
    this.allowsReuse = false;
  }

  find(username: unknown): Driver | undefined {
    return this.accounts.find((driver) => driver.username === String(username).toLowerCase());
  }

  /** The driver with this password, if the realm knows him. */
  signIn(username: unknown, password: unknown, realm: unknown): Driver | undefined {
    const driver = this.find(username);
    const isKnown = realm === fleetRealm ? driver?.userId : driver?.backOfficeId;
    return isKnown && driver?.password === password ? driver : undefined;
  }

  /** The answer to a sign-in and to a renewal. */
  tokensFor(driver: Driver) {
    const iat = Math.floor(officeClock.now() / 1000);
    const exp = iat + this.tokenLifetime;
    this.lastRefreshToken += 1;
    const refreshToken = `rt-${this.lastRefreshToken}`;
    this.refreshTokens.set(refreshToken, driver.username);
    return {
      access_token: toToken({ sub: driver.username, iat, exp }),
      id_token: toToken({ ...claimsOf(driver), iat, exp }),
      refresh_token: refreshToken,
      expires_in: this.tokenLifetime,
      token_type: 'Bearer',
      scope: 'openid profile email offline_access',
    };
  }

  /** Each refresh token can be used once. */
  renew(refreshToken: unknown): Driver | undefined {
    const username = this.refreshTokens.get(String(refreshToken));
    if (!this.allowsReuse) this.refreshTokens.delete(String(refreshToken));
    return username ? this.find(username) : undefined;
  }

  /** The driver whose token the request carries. */
  of(request: ServiceRequest): Driver | undefined {
    const claims = readToken(request.headers.authorization);
    return claims ? this.find(claims.sub) : undefined;
  }
}

/** The claims of a token. Undefined for a text that is not one of our tokens. */
export function readToken(authorization = ''): { sub?: string; exp?: number } | undefined {
  const claims = authorization.split('.')[1];
  if (!claims) return undefined;
  try {
    return JSON.parse(Buffer.from(claims, 'base64url').toString());
  } catch {
    return undefined;
  }
}

function toToken(claims: object): string {
  const encode = (part: object) => Buffer.from(JSON.stringify(part)).toString('base64url');
  return `${encode({ alg: 'none', typ: 'JWT' })}.${encode(claims)}.x`;
}

function claimsOf(driver: Driver): object {
  const [givenName, ...familyName] = driver.name.split(' ');
  const { quillon } = claimNamespaces;
  return {
    sub: `auth0|${driver.username}`,
    name: driver.name,
    given_name: givenName,
    family_name: familyName.join(' ') || null,
    nickname: givenName?.toLowerCase(),
    email: driver.username,
    ...(driver.backOfficeId && {
      [userTokenClaims.mymorvesta]: { userId: driver.backOfficeId },
      [userTokenClaims.dovra]: { driverId: driver.backOfficeId },
    }),
    ...(driver.userId && {
      [userTokenClaims.quillon]: driver.userId,
      [`${quillon}/org`]: 'org-1',
      [`${quillon}/orgdn`]: 'Corvanta Transport',
      [userTokenClaims.quillonFeatures]: driver.features?.map((fid) => ({ fid, pl: 1 })),
    }),
    [passwordConstants.referenceKey]: {
      resetPassword: driver.resetPassword ?? 'yes',
      ident: `acc-${driver.username}`,
    },
  };
}
