import { userTokenClaims } from '@/core/constants/userTokenClaims';

/** The id in the claims of a sign-in: a number on one platform, a text on the other. */
export type DriverId = string | number;

/** The driver in the claims of an identity token: by the back office's id, else by the fleet platform's. */
export function driverIdOf(claims: Record<string, unknown> | undefined): DriverId | undefined {
  const backOffice = claims?.[userTokenClaims.dovra] as { driverId?: DriverId } | undefined;
  const fleetPlatform = claims?.[userTokenClaims.quillon] as DriverId | undefined;
  return backOffice?.driverId ?? fleetPlatform ?? undefined;
}

/** Compares the ids as texts, since the queue's database turns an id of digits into a number. */
export function isSameDriver(one: DriverId | undefined, other: DriverId | undefined): boolean {
  return String(one) === String(other);
}
