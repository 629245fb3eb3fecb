import { claimNamespaces } from './userTokenClaims';

/** What sign-in and password requests share. */
export const passwordConstants = {
  /** Key-value store key of the password-reset flag, and the flag's values. */
  resetPasswordKey: 'reset_Password',
  resetPasswordTrue: 'yes',
  resetPasswordFalse: 'no',
  methodTypePut: 'PUT',
  methodTypePOST: 'POST',
  include: 'include',
  contentType: 'application/json',
  Bearer: 'Bearer ',
  /** The identity provider's database connection. */
  connection: 'Brindlecap',
  /** Name of the claim that carries `resetPassword` and `ident`. */
  referenceKey: `${claimNamespaces.account}/data`,
} as const;
