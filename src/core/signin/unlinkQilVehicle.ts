import type { HttpResponse } from '../bff/HttpResponse';
import { notBuilt } from '../notBuilt';
import type { TokenRenewal } from './tokenManager';

/** Sends an unlink that a sign-out kept, past the queue. */
export const unlinkQilVehicle: (request: string, renewal: TokenRenewal) => Promise<HttpResponse> = () =>
  notBuilt('unlinkQilVehicle');
