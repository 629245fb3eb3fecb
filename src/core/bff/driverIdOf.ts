import { userTokenClaims } from '@/core/constants/userTokenClaims';

/** As the claims of a sign-in give it: a number on one platform, a text on the other. */
export type DriverId = string | number;

/** The driver that the claims of an identity token speak of: the back office's id, else the fleet platform's. */
export function driverIdOf(claims: Record<string, unknown> | undefined): DriverId | undefined {
  const backOffice = claims?.[userTokenClaims.dovra] as { driverId?: DriverId } | undefined;
  const fleetPlatform = claims?.[userTokenClaims.quillon] as DriverId | undefined;
  return backOffice?.driverId ?? fleetPlatform ?? undefined;
}

/** The queue's database turns an id of digits into a number. */
export function isSameDriver(one: DriverId | undefined, other: DriverId | undefined): boolean {
  return String(one) === String(other);
}
