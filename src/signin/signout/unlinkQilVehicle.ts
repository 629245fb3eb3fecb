import { bffTimes } from '@/core/bff/bffTimes';
import { driverBFFRoutes } from '@/core/bff/driverBFFRoutes';
import { HttpClient } from '@/core/bff/HttpClient';
import { fromBackend, type HttpResponse } from '@/core/bff/HttpResponse';
import { passwordConstants } from '@/core/constants/passwordConstants';
import { findEnvironment } from '@/core/environments/environments';
import { store } from '@/core/store/store';
import type { LinkVehicleState } from '@/vehiclelink/state/linkVehicleReducer';
import type { TokenRenewal } from '../tokens/tokenManager';

const client = new HttpClient();

/**
 * Sends an unlink that a sign-out has kept. Does not use the queue, which would send it with the token of another
 * driver.
 */
export async function unlinkQilVehicle(request: string, { tokens }: TokenRenewal): Promise<HttpResponse> {
  const { driverBFF } = findEnvironment(store.getState().config.environment?.name);
  const { contentType, Bearer } = passwordConstants;
  const response = await client.post(driverBFF + driverBFFRoutes.unlinkQilVehicle, {
    headers: { 'Content-Type': contentType, Authorization: Bearer + tokens.accessToken },
    body: request,
    timeLimit: bffTimes.answerLimit,
  });
  return fromBackend(response);
}

/** The vehicle of the fleet platform that a sign-out gives back: the driver's, or the one that was asked for. */
export function assetToLeave({ selectedVehicle, inProgressAlert }: LinkVehicleState): string | undefined {
  return (selectedVehicle || inProgressAlert.vehicleData)?.assetId;
}
