import type { Drivers } from '../Drivers';
import { type Router, refusal } from '../Router';
import type { FleetEvent, RealTime, VehicleMessage } from '../realtime/RealTime';
import type { AnswerRule, TestSwitches } from '../TestSwitches';

/**
 * The switches over HTTP, for tests that run the services as a process of their own:
 *
 *     POST   /test/answers   add an `AnswerRule`: {"path": "/v1/actions", "status": 503}
 *     DELETE /test/answers   remove all rules
 *     GET    /test/arrived   every request so far, oldest first; ?path= for the beginning of a path
 *     POST   /test/push      publish to a vehicle: {"vehicleId": 12, "message": {"Type": "Settings", "Message": {...}}}
 *     POST   /test/event     send a fleet driver an event (see `FleetEvent`)
 *     POST   /test/driver    change a driver: {"username": "ben@corvanta.test", "features": []}
 *     POST   /test/tokens    set the seconds for which new access tokens are valid: {"lifetime": 5}
 *     POST   /test/reset     reset all services
 */
export function addTestRoutes(
  router: Router,
  switches: TestSwitches,
  drivers: Drivers,
  realTime: RealTime,
): void {
  router.on('POST', '/test/answers', ({ body }) => {
    if (!isRecord(body)) return refusal(400, 'The rule must be a JSON record');
    switches.answerWith(body as AnswerRule);
    return { status: 204 };
  });
  router.on('DELETE', '/test/answers', () => {
    switches.answerNormally();
    return { status: 204 };
  });
  router.on('GET', '/test/arrived', ({ query }) => {
    const path = query.get('path') ?? '/';
    return { body: switches.arrived.filter(({ url }) => url.startsWith(path)) };
  });
  router.on('POST', '/test/push', ({ body }) => {
    if (!isRecord(body) || !body.vehicleId) return refusal(400, 'The message needs a vehicle');
    realTime.publish(String(body.vehicleId), body.message as VehicleMessage);
    return { status: 204 };
  });
  router.on('POST', '/test/event', ({ body }) => {
    if (!isRecord(body) || !isRecord(body.detailHeader)) return refusal(400, 'The event needs a header');
    realTime.sendEvent(body as unknown as FleetEvent);
    return { status: 204 };
  });
  router.on('POST', '/test/driver', ({ body }) => {
    const driver = isRecord(body) ? drivers.find(body.username) : undefined;
    if (!driver) return refusal(404, 'There is no such driver');
    Object.assign(driver, body);
    return { status: 204 };
  });
  router.on('POST', '/test/tokens', ({ body }) => {
    if (!isRecord(body) || typeof body.lifetime !== 'number') return refusal(400, 'The lifetime is missing');
    drivers.tokenLifetime = body.lifetime;
    return { status: 204 };
  });
  router.on('POST', '/test/reset', () => {
    switches.reset();
    return { status: 204 };
  });
}

function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}
