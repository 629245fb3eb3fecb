import { driverBFFRoutes } from '@/core/bff/driverBFFRoutes';
import type { HttpResponse } from '@/core/bff/HttpResponse';
import { toCodeChallenge } from '@/platform/crypto/codeChallenge';
import { getUniqueId } from '@/platform/crypto/uniqueId';
import { openAuthorizationPage } from '@/platform/otherapps/authorizationBrowser';
import type { Auth0Config, Credentials, SocialConnection } from '../signInTypes';
import { askProvider, noAnswer, ProviderError, providerAddress } from './providerRequests';
import { isRefusal, refusalOf, tokensOf } from './tokenAnswer';

export interface PasswordRealmRequest {
  username: string;
  password: string;
  realm: string;
  audience: string;
  scope: string;
}

/** Rejections carry `name` and `message` (the provider's `error` and `error_description`) and `status`. */
export interface Auth0Client {
  passwordRealm(request: PasswordRealmRequest): Promise<Credentials>;
  /** Opens the sign-in page in the system's browser. Rejects when the app itself runs in a browser. */
  authorize(request: { connection: SocialConnection; audience: string; scope: string }): Promise<Credentials>;
  clearSession(options: { federated: boolean }): Promise<void>;
}

/** The address to which the provider's pages return. The tenant must allow it. */
const returnAddress = 'corvanta://signin';

export function createAuth0Client({ domain, clientId }: Auth0Config): Auth0Client {
  const getTokens = async (request: object): Promise<Credentials> => {
    const response = await askProvider(domain, driverBFFRoutes.auth0, {
      ...request,
      client_id: clientId,
    }).catch((failure: unknown) => Promise.reject(new ProviderError(noAnswer, String(failure))));
    return tokensOf(response) ?? Promise.reject(toError(response));
  };
  const pageAddress = (path: string, query: Record<string, string>) =>
    `${providerAddress(domain)}${path}?${new URLSearchParams({ ...query, client_id: clientId })}`;

  return {
    passwordRealm: (request) =>
      getTokens({ ...request, grant_type: 'http://auth0.com/oauth/grant-type/password-realm' }),

    async authorize(request) {
      const verifier = getUniqueId() + getUniqueId();
      const state = getUniqueId();
      const address = pageAddress('/authorize', {
        ...request,
        state,
        response_type: 'code',
        redirect_uri: returnAddress,
        code_challenge: await toCodeChallenge(verifier),
        code_challenge_method: 'S256',
      });
      const ledTo = await openAuthorizationPage(address, returnAddress);
      if (!ledTo) throw new ProviderError('a0.session.user_cancelled', 'The driver closed the sign-in page');
      const answer = new URLSearchParams(ledTo.split('?')[1]?.split('#')[0]);
      const code = answer.get('code');
      if (!code || answer.get('state') !== state) {
        throw new ProviderError(
          answer.get('error') ?? 'invalid_answer',
          answer.get('error_description') ?? 'The sign-in page gave no answer to this sign-in',
        );
      }
      return getTokens({
        grant_type: 'authorization_code',
        code,
        code_verifier: verifier,
        redirect_uri: returnAddress,
      });
    },

    async clearSession({ federated }) {
      const query = { returnTo: returnAddress, ...(federated && { federated: '' }) };
      await openAuthorizationPage(pageAddress('/v2/logout', query), returnAddress);
    },
  };
}

function toError(response: HttpResponse): ProviderError {
  if (!isRefusal(response)) {
    return new ProviderError(noAnswer, `Neither tokens nor a refusal: status ${response.statusCode}`);
  }
  const { error = '', error_description = '' } = refusalOf(response);
  return new ProviderError(error, error_description, response.statusCode);
}
