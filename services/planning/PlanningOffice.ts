import type { PlanningInsertMessage, PlanningMessage } from '@/planning/data/PlanningMessage';
import { pack } from '../instructionsets/InstructionSetWriter';
import type { RealTime } from '../realtime/RealTime';
import { demoDay } from './demoDay';

type Plan = PlanningInsertMessage['Message'];

/** The numbers of a place's fields in a message about changes. */
const fieldIds = {
  MinExecutionTime: 1,
  Order: 3,
  Displaytext: 8,
  Comment: 9,
  Latitude: 11,
  Longitude: 12,
} as const;
const placeLevel = 2;
const [started, finished, withdrawn] = [4, 6, 9];

/** Plans the work of the vehicles on the older platform, and keeps the statuses that their drivers report. */
export class PlanningOffice {
  /** Whether a vehicle that asks for its planning gets a day's work. Off for tests that are not about planning. */
  plansByItself = false;
  private readonly plans = new Map<number, Plan>();

  constructor(private readonly realTime: RealTime) {}

  reset(): void {
    this.plans.clear();
  }

  /** Sends the whole planning of the vehicle, with the statuses that it has reported. */
  sync(vehicleId: number, servicesUrl: string): void {
    const plan = this.plans.get(vehicleId) ?? (this.plansByItself ? demoDay(servicesUrl) : undefined);
    if (plan) this.plan(vehicleId, plan);
  }

  plan(vehicleId: number, Message: Plan): void {
    this.plans.set(vehicleId, Message);
    this.send(vehicleId, { Type: 'PlanningV4', Message });
  }

  changePlace(
    vehicleId: number,
    PlanningId: number,
    change: { [Field in keyof typeof fieldIds]?: string | number },
  ): void {
    this.keep(vehicleId, PlanningId, change);
    const UpdatePlanningFields = Object.entries(change).map(([field, Value]) => ({
      FieldId: fieldIds[field as keyof typeof fieldIds],
      Value,
    }));
    this.send(vehicleId, {
      Type: 'PlanningUpdateItem',
      Message: { Places: [{ PlanningId, UpdatePlanningFields }] },
    });
  }

  withdrawPlace(vehicleId: number, PlanningId: number): void {
    this.keep(vehicleId, PlanningId, { Status: withdrawn });
    this.send(vehicleId, {
      Type: 'PlanningDelete',
      Message: { Items: [{ PlanningLevelId: placeLevel, PlanningId }] },
    });
  }

  /**
   * Keeps the status that a driver reports, unless it is late. Withdrawn work stays withdrawn. Finished work cannot be
   * started: such a report has waited on the phone of a driver who had left before another one finished his work.
   */
  takeStatus(vehicleId: number, planningId: number, Status: number): void {
    const last = Number(this.find(vehicleId, planningId)?.Status);
    const isLate = last === withdrawn || (last === finished && Status === started);
    if (!isLate) this.keep(vehicleId, planningId, { Status });
  }

  /** Sends these messages without changing the stored planning. */
  send(vehicleId: number, ...messages: (PlanningMessage | object)[]): void {
    const Message = { CompressedData: pack(JSON.stringify(messages)) };
    this.realTime.publish(vehicleId, { Type: 'MultiPartPlanning', Message });
  }

  private keep(vehicleId: number, planningId: number, change: object): void {
    Object.assign(this.find(vehicleId, planningId) ?? {}, change);
  }

  private find(vehicleId: number, planningId: number) {
    const { Trips = [], Places = [] } = this.plans.get(vehicleId) ?? {};
    return [...Trips, ...Places].find(({ PlanningId }) => PlanningId === planningId);
  }
}
