import type { Drivers } from '../Drivers';
import { fieldsOf, type Router, refusal, type ServiceAnswer } from '../Router';

const userManagementToken = 'um-';

/** The identity provider, and the user stores that change passwords. */
export function addIdentityRoutes(router: Router, drivers: Drivers): void {
  router.on('POST', '/oauth/token', ({ body }) => {
    const fields = fieldsOf(body);
    if (fields.grant_type === 'refresh_token') {
      const driver = drivers.renew(fields.refresh_token);
      return driver ? { body: drivers.tokensFor(driver) } : invalidGrant('Unknown or invalid refresh token.');
    }
    const driver = drivers.signIn(fields.username, fields.password, fields.realm);
    if (!driver) return invalidGrant('Wrong email or password.');
    return {
      body: String(fields.client_id).startsWith('local-um')
        ? { access_token: `${userManagementToken}${driver.username}` }
        : drivers.tokensFor(driver),
    };
  });

  router.on('POST', '/dbconnections/change_password', () => ({
    body: "We've just sent you an email to reset your password.",
  }));

  router.on('PUT', '/um/users/:email/', ({ parameters, headers, body }) =>
    changePassword(drivers, parameters.email, headers.authorization, body),
  );
  router.on('PUT', '/um/v1/accounts/:ident/password', ({ parameters, headers, body }) =>
    changePassword(drivers, parameters.ident?.replace(/^acc-/, ''), headers.authorization, body),
  );
}

function invalidGrant(description: string): ServiceAnswer {
  return { status: 403, body: { error: 'invalid_grant', error_description: description } };
}

function changePassword(
  drivers: Drivers,
  username: string | undefined,
  authorization: string | undefined,
  body: unknown,
): ServiceAnswer {
  const driver = drivers.find(username);
  if (!driver || authorization !== `Bearer ${userManagementToken}${driver.username}`) {
    return refusal(401, 'The token is for another account');
  }
  const { password } = fieldsOf(body);
  if (typeof password !== 'string' || password.length < 10) return refusal(400, 'The password is too weak');
  driver.password = password;
  driver.resetPassword = 'yes';
  return { body: {} };
}
