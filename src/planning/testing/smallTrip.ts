import type { PlanningInsertMessage } from '../data/PlanningMessage';

/** The largest 64-bit number stands for "no parent". */
const none = 2 ** 64;

const encode = (settings: object) => Buffer.from(JSON.stringify(settings)).toString('base64');

const warehouseSettings = {
  202: ['House rules;https://corvanta.test/rules;0', 'Gate;+3292345678;2'],
  thirdParty: [{ name: 'Route planner', package: 'test.route', action: 'view', extras: {} }],
};

const shared = { Comment: '', Flags: 0, Status: 0, StatusTime: 0, PlanningConfig: '' };

/** The office's planning of one day: a trip with two places, their orders, and the products in these. */
export function smallTrip(): PlanningInsertMessage {
  const trip = { ...shared, PlanningLevelId: 1 };
  const place = { ...shared, PlanningLevelId: 2, ParentId: 40, RouteId: 0, MaxDuration: 1800 };
  const job = { ...shared, PlanningLevelId: 3 };
  const product = { ...shared, PlanningLevelId: 4, ParentId: none, JobId: none, ShownToUser: 1 };
  return {
    Type: 'PlanningV4',
    Message: {
      Trips: [{ ...trip, PlanningId: 40, Displaytext: 'Ghent and Antwerp', Order: 1, ExternalId: 'T-40' }],
      Places: [
        {
          ...place,
          PlanningId: 50,
          Displaytext: 'Warehouse Ghent',
          Order: 1,
          Latitude: 510_543,
          Longitude: 37_174,
          PlanningConfig: encode(warehouseSettings),
        },
        {
          ...place,
          PlanningId: 60,
          Displaytext: 'Market Antwerp',
          Order: 2,
          Latitude: 512_194,
          Longitude: 44_025,
        },
      ],
      Jobs: [
        { ...job, PlanningId: 51, ParentId: 50, Displaytext: 'Order 51', Order: 1 },
        { ...job, PlanningId: 52, ParentId: 50, Displaytext: 'Order 52', Order: 2 },
        { ...job, PlanningId: 61, ParentId: 60, Displaytext: 'Order 61', Order: 1 },
      ],
      Products: [
        { ...product, PlanningId: 511, JobId: 51, Displaytext: 'FLOUR-25', Comment: 'Keep dry', Order: 1 },
        { ...product, PlanningId: 521, JobId: 52, Displaytext: 'SUGAR-10', Order: 1 },
        { ...product, PlanningId: 601, ParentId: 60, Displaytext: 'CRATES', Order: 1 },
      ],
    },
  };
}
