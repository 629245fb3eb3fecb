import { claimNamespaces } from './claimNamespaces';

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
