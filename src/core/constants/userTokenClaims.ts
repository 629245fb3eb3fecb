const quillon = process.env.EXPO_PUBLIC_CLAIMS_QUILLON || 'https://quillon.example';

/**
 * Address prefixes of the identity token's claims: one for each platform and one for the account. They must match the
 * names that the identity provider puts into its tokens.
 */
export const claimNamespaces = {
  mymorvesta: process.env.EXPO_PUBLIC_CLAIMS_MYMORVESTA || 'https://morvesta.example',
  dovra: process.env.EXPO_PUBLIC_CLAIMS_DOVRA || 'https://dovra.example',
  quillon,
  account: process.env.EXPO_PUBLIC_CLAIMS_ACCOUNT || quillon,
} as const;

/** Names of the identity token's claims. */
export const userTokenClaims = {
  /** The driver's data on the subsidiary platform. */
  mymorvesta: `${claimNamespaces.mymorvesta}/data`,
  /** The back-office data, with the `driverId`. */
  dovra: `${claimNamespaces.dovra}/data`,
  /** The driver's user id on the fleet platform. */
  quillon: `${claimNamespaces.quillon}/usr`,
  /** The features that the driver may use. */
  quillonFeatures: `${claimNamespaces.quillon}/feat`,
} as const;
