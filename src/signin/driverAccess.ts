import { claimNamespaces, userTokenClaims } from '@/core/constants/userTokenClaims';
import { platformOf } from '@/core/store/driverPlatform';
import type { AppVersion, Claims, FeatureGrant } from './signInTypes';

/** The identity provider may write a claim that it does not have, such as a family name, as null. */
export const withoutNulls = (claims: Claims): Claims =>
  Object.fromEntries(Object.entries(claims).filter(([, value]) => value !== null));

export function featuresOf(claims: Claims | undefined): readonly FeatureGrant[] {
  return (claims?.[userTokenClaims.quillonFeatures] as FeatureGrant[] | undefined) ?? [];
}

export function organisationOf(claims: Claims | undefined): { id?: string; name?: string } {
  const { quillon } = claimNamespaces;
  return {
    id: claims?.[`${quillon}/org`] as string | undefined,
    name: claims?.[`${quillon}/orgdn`] as string | undefined,
  };
}

export function hasFeature(
  features: readonly FeatureGrant[] | undefined,
  featureId: string,
  minimumLevel?: number,
): boolean {
  return (features ?? []).some(
    ({ fid, pl = 0 }) => fid === featureId && (minimumLevel === undefined || pl >= minimumLevel),
  );
}

/** Whether the fleet platform knows the driver but does not let him use this app. */
export function isAppAccessRefused(claims: Claims | undefined): boolean {
  return !!claims?.[userTokenClaims.quillon] && !hasFeature(featuresOf(claims), 'driver-app');
}

export function hasEcoReportingAccess(features?: readonly FeatureGrant[]): boolean {
  return hasFeature(features, 'eco-driver');
}

export function hasActivitySelectionFromActivityModuleAccess(features?: readonly FeatureGrant[]): boolean {
  return hasFeature(features, 'driver-activity-selection');
}

/** Whether only the older platform knows the driver. */
export function isDovraOnlyDriver(claims: Claims | undefined): boolean {
  return !!claims && !claims[userTokenClaims.quillon] && isKnownToOlderPlatform(claims);
}

/** Whether only the fleet platform knows the driver. */
export function isQuillonOnlyDriver(claims: Claims | undefined): boolean {
  return !!claims && !!claims[userTokenClaims.quillon] && !isKnownToOlderPlatform(claims);
}

export function isDriverIdNull(version: AppVersion, claims: Claims): boolean {
  return platformOf(version) === 'older' ? !backOfficeIdOf(claims) : !!claims.isDriverIdNull;
}

function isKnownToOlderPlatform(claims: Claims): boolean {
  const older = claims[userTokenClaims.mymorvesta] as { userId?: unknown } | undefined;
  return !!older?.userId || !!backOfficeIdOf(claims);
}

function backOfficeIdOf(claims: Claims): unknown {
  return (claims[userTokenClaims.dovra] as { driverId?: unknown } | undefined)?.driverId;
}
