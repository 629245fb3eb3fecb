import { strToU8, zlibSync } from 'fflate';
import { PlanningStatus } from '@/planningstore/PlanningStatus';
import { bytesToBase64 } from '@/platform/files/base64';
import { driverDay } from '~/services/instructionsets/driverDay';

/** The id that stands for "no parent" in a planning. */
const nowhere = 2 ** 64;

const planning = [
  {
    Type: 'PlanningV4',
    Message: {
      Trips: [
        {
          PlanningId: 9001,
          PlanningLevelId: 1,
          Displaytext: 'Test trip',
          Order: 1,
          Flags: 0,
          Status: PlanningStatus.NotStarted,
        },
      ],
      Places: [
        place(9011, 9001, 'Warehouse Ghent', 1, 510543, 37174),
        place(9012, 9001, 'Customer Eindhoven', 2, 514416, 54697),
        place(9013, nowhere, 'Fuel station', 1, 512194, 44025),
      ],
      Jobs: [
        {
          PlanningId: 9021,
          PlanningLevelId: 3,
          ParentId: 9011,
          Displaytext: 'Load the trailer',
          Order: 1,
          Flags: 0,
          Status: PlanningStatus.NotStarted,
        },
      ],
      Products: [
        {
          PlanningId: 9031,
          PlanningLevelId: 4,
          ParentId: 9011,
          JobId: 9021,
          Displaytext: '12 pallets of paint',
          Order: 1,
          Flags: 0,
          Status: PlanningStatus.NotStarted,
          ShownToUser: 1,
        },
      ],
    },
  },
];

function place(
  PlanningId: number,
  ParentId: number,
  Displaytext: string,
  Order: number,
  Latitude: number,
  Longitude: number,
) {
  const shared = { PlanningLevelId: 2, Flags: 0, Status: PlanningStatus.NotStarted };
  return { ...shared, PlanningId, ParentId, Displaytext, Order, Latitude, Longitude };
}

/** An instruction set and a planning for trying out the app, packed as the backend sends them. */
export const qpMocks = {
  mockIS: { id: '4888', instructionset: pack(driverDay()) },
  mockMultiPartPlanningEvent: {
    Type: 'MultiPartPlanning',
    Message: {
      CorrelationId: 1920845,
      TotalParts: 1,
      CurrentPart: 1,
      CompressedData: pack(JSON.stringify(planning)),
    },
  },
};

function pack(text: string): string {
  return bytesToBase64(zlibSync(strToU8(text)));
}
