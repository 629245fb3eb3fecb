import type { Driver, Drivers } from '../Drivers';
import type { Fleet, FleetVehicle } from '../Fleet';
import { fieldsOf, type Router, refusal, type ServiceHandler, type ServiceRequest } from '../Router';
import { withToken } from '../withToken';

/** A driver's preferences and vehicle on the fleet platform, and the vehicles to choose from. */
export function addFleetRoutes(router: Router, drivers: Drivers, fleet: Fleet): void {
  const on = (method: string, path: string, handler: ServiceHandler) =>
    router.on(method, path, withToken(handler));
  const driverIdOf = (request: ServiceRequest) =>
    drivers.of(request)?.driverId ?? String(fieldsOf(request.body).driverId);

  on('GET', '/v2/api/preferences/', (request) => {
    const driver = drivers.of(request);
    return driver?.driverId
      ? { body: { driverId: driver.driverId, ...preferencesOf(driver) } }
      : refusal(404, 'The fleet platform does not know this driver');
  });
  on('POST', '/v2/api/update/preferences', (request) => {
    const driver = drivers.of(request);
    if (!driver?.driverId) return refusal(404, 'The fleet platform does not know this driver');
    const { driverPreferences } = fieldsOf(request.body);
    if (!driverPreferences) return refusal(400, 'The preferences are missing', 'driverPreferences');
    driver.preferences = driverPreferences;
    return { body: {} };
  });
  on('POST', '/v2/api/driverStatus/', (request) => ({ body: fleet.statusOf(driverIdOf(request)) }));

  on('POST', '/v2/api/assets/:offset', ({ parameters, body }) => {
    const recent = (fieldsOf(body).assetIds ?? []) as { assetId: string }[];
    return {
      body: {
        ...fleet.page(Number(parameters.offset)),
        recentVehicles: { assets: recent.flatMap(({ assetId }) => fleet.find(assetId) ?? []) },
      },
    };
  });
  on('GET', '/v2/api/searchAssets/', ({ query }) => ({
    body: fleet.page(Number(query.get('offset')), query.get('licensePlate') ?? ''),
  }));
  on('POST', '/v2/api/details/assetsByIds', ({ body }) => {
    const { assetIds = [], tachoAssetIds = [] } = fieldsOf(body) as Record<string, FleetVehicle[]>;
    const find = (vehicles: FleetVehicle[]) => vehicles.flatMap(({ assetId }) => fleet.find(assetId) ?? []);
    return {
      body: {
        assets: find(assetIds),
        tachoLinkedAssets: find(tachoAssetIds).filter(({ tachoLinked }) => tachoLinked),
      },
    };
  });
  on('POST', '/v2/api/assetDetail/', ({ body }) => {
    const vehicle = fleet.find(fieldsOf(body).assetId);
    return vehicle ? { body: vehicle } : refusal(404, 'There is no such vehicle', 'assetId');
  });

  on('POST', '/v2/api/action/link', (request) => {
    const link = fleet.link(driverIdOf(request), String(fieldsOf(request.body).assetId));
    if (!link) return refusal(409, 'Vehicle not available', 'assetId');
    const { assetId, assignmentId, time } = link;
    const linkEvent = { method: 0, serverTime: time, obcTime: time };
    return { body: { assignmentId, assetId, linkEvent, timeStamp: time } };
  });
  on('POST', '/v2/api/action/unlink', (request) => {
    fleet.unlink(driverIdOf(request));
    return { body: {} };
  });
}

function preferencesOf({ userId, language: driverLanguage, preferences }: Driver): object {
  return {
    organizationId: 'org-1',
    userId,
    driverPreferences: preferences ?? {
      profile: { driverLanguage },
      showServiceTimes: { showService: true },
      serviceTimesDashboard: {
        drivingTimes: {
          drivingTimes: true,
          dailyDrivingTimes: true,
          amplitude: false,
          weeklyDrivingTimes: false,
          biweeklyDrivingTimes: false,
          daysOfConsecutiveDriving: false,
          daysOfDriving: false,
        },
        restingTimes: {
          currentRestingTime: true,
          dailyRestingTime: false,
          daysOfReducedRest: false,
          weeklyRestingTime: false,
          week1Resting: false,
          week2Resting: false,
          week3Resting: false,
          week4Resting: false,
        },
      },
    },
  };
}
