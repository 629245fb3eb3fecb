import { bffTimes } from '../bff/bffTimes';
import { driverBFFRoutes } from '../bff/driverBFFRoutes';
import { HttpClient } from '../bff/HttpClient';
import type { HttpResponse } from '../bff/HttpResponse';
import { passwordConstants } from '../constants/passwordConstants';
import { findEnvironment } from '../environments/environments';
import { store } from '../store/store';
import type { TokenRenewal } from './tokenManager';

const client = new HttpClient();

/** Sends an unlink that a sign-out kept, past the queue, which belongs to whoever is signed in. */
export function unlinkQilVehicle(request: string, { tokens }: TokenRenewal): Promise<HttpResponse> {
  const { driverBFF } = findEnvironment(store.getState().config.environment?.name);
  const { contentType, Bearer } = passwordConstants;
  return client.post(driverBFF + driverBFFRoutes.unlinkQilVehicle, {
    headers: { 'Content-Type': contentType, Authorization: Bearer + tokens.accessToken },
    body: request,
    timeLimit: bffTimes.answerLimit,
  });
}
