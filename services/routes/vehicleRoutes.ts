/*
 * Signs a driver in to a vehicle by its code and acknowledges the reports that follow. Each route
 * passes through `withToken`, and the handlers share two counters that live as long as the routes
 * of one `addVehicleRoutes` call.
 */
import vehicles from '../data/vehicles.json';
import { fieldsOf, type Router, refusal, type ServiceHandler } from '../Router';
import { withToken } from '../withToken';

/** Vehicles with a code on the older platform, and the reports of their drivers. */
export function addVehicleRoutes(router: Router): void {
  const on = (method: string, path: string, handler: ServiceHandler) =>
    router.on(method, path, withToken(handler));
  // Both counters are raised before use, so the first session is `s-1` and the first action
  // `9001`.
  let lastSession = 0;
  let lastAction = 9000;

  on('POST', '/v1/drivers/me/login', ({ body }) => {
    const vehicle = vehicles.find(({ code }) => code === fieldsOf(body).vehicleCode);
    if (!vehicle) return refusal(400, 'Vehicle not found', 'vehicleCode');
    lastSession += 1;
    const { id: vehicleId, licensePlate } = vehicle;
    return { body: { sessionId: `s-${lastSession}`, vehicleInfo: [{ vehicleId, licensePlate }] } };
  });

  on('POST', '/v1/actions', () => {
    lastAction += 1;
    return { body: { id: String(lastAction) } };
  });

  for (const path of [
    '/v1/drivers/me/logout',
    '/v1/api/statusresponses/create',
    '/v1/device/logline',
    '/v1/trailers/connect',
    '/v1/trailers/disconnect',
  ]) {
    on('POST', path, () => ({ body: {} }));
  }
}
