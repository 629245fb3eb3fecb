import type { PlanningInsertMessage, SentPlanningItem } from '@/planning/data/PlanningMessage';
import { PlanningStatus } from '@/planningstore/PlanningStatus';
import type { Dice } from '~/e2e/roughday/Dice';
import { actionIds } from '~/services/instructionsets/driverDay';
import type { Publication, VehicleMessage } from '~/services/realtime/RealTime';
import type { RunningServices } from '~/services/startServices';

export const vehicleId = 12;
const { Finished, Canceled, NotStarted } = PlanningStatus;

/** The largest 64-bit number. */
export const noParent = 2 ** 64;
const levels = { Trips: 1, Places: 2, Jobs: 3, Products: 4 } as const;
type Level = keyof typeof levels;
const statusField = 14;

const isOver = ({ Status }: SentPlanningItem) => Status === Finished || Status === Canceled;

/** The office that plans the driver's day, and the line that brings its messages. */
export class Desk {
  readonly plan: { [Of in Level]: SentPlanningItem[] } = { Trips: [], Places: [], Jobs: [], Products: [] };
  /** Items whose status the office has set itself. */
  readonly changed = new Set<number>();
  private heardUntil = 0n;
  private heard: Publication[] = [];
  private lastId = 0;

  constructor(
    private readonly services: RunningServices,
    private readonly dice: Dice,
    /** The planned actions of the places; absent for those of the sample company. */
    private readonly placeActionIds?: readonly number[],
  ) {}

  // What the office does

  addTrip(): void {
    const trip = this.add('Trips', { StartActionId: 1201, EndActionId: 1202 });
    for (let count = this.dice.between(1, 3); count > 0; count--) this.addPlace(trip.PlanningId);
  }

  addPlace(ParentId = noParent): void {
    const isLoading = this.dice.between(0, 2) === 0;
    const { plannedLoading, emptyCrates } = actionIds;
    const ActivityId = this.dice.pick(this.placeActionIds ?? [isLoading ? plannedLoading : emptyCrates]);
    const place = this.add('Places', { ParentId, ActivityId });
    for (let count = isLoading ? this.dice.between(1, 3) : 0; count > 0; count--)
      this.addJob(place.PlanningId);
  }

  addJob(ParentId: number): void {
    const job = this.add('Jobs', { ParentId });
    this.add('Products', { ParentId: noParent, JobId: job.PlanningId, ShownToUser: 1 });
  }

  private add(level: Level, fields: object): SentPlanningItem {
    this.lastId += 1;
    const item = {
      PlanningId: this.lastId,
      PlanningLevelId: levels[level],
      Displaytext: `${level.slice(0, -1)} ${this.lastId}`,
      Order: this.lastId,
      Status: 0,
      StatusTime: 0,
      Comment: '',
      PlanningConfig: '',
      Flags: 0,
      ...fields,
    };
    this.plan[level].push(item);
    return item;
  }

  sendAll(): void {
    this.services.planning.plan(vehicleId, this.plan as PlanningInsertMessage['Message']);
  }

  pickOpen(
    among: readonly Level[],
    isMeant: (item: SentPlanningItem) => boolean = () => true,
  ): [Level, SentPlanningItem] | undefined {
    const open = among.flatMap((level) =>
      this.plan[level]
        .filter((item) => !isOver(item) && isMeant(item))
        .map((item) => [level, item] as [Level, SentPlanningItem]),
    );
    return open.length > 0 ? this.dice.pick(open) : undefined;
  }

  withdraw([level, item]: [Level, SentPlanningItem]): void {
    this.setStatus(item, Canceled);
    const Items = [{ PlanningLevelId: levels[level], PlanningId: item.PlanningId }];
    this.services.planning.send(vehicleId, { Type: 'PlanningDelete', Message: { Items } });
  }

  /** Sends only the new status, and not the whole planning. */
  changeStatus([level, item]: [Level, SentPlanningItem], Value: PlanningStatus): void {
    this.setStatus(item, Value);
    const UpdatePlanningFields = [{ FieldId: statusField, Value }];
    const Message = { [level]: [{ PlanningId: item.PlanningId, UpdatePlanningFields }] };
    this.services.planning.send(vehicleId, { Type: 'PlanningUpdateItem', Message });
  }

  /** The item has to be done again. */
  reopen(item: SentPlanningItem): void {
    this.setStatus(item, this.dice.pick([0, NotStarted]));
    this.sendAll();
  }

  private setStatus(item: SentPlanningItem, status: PlanningStatus): void {
    item.Status = status;
    this.changed.add(item.PlanningId);
  }

  // The line to the vehicle

  /** Messages to the vehicle that the phone has not received yet. */
  get waiting(): Publication[] {
    return this.services.realTime.since(this.heardUntil, [`veh-${vehicleId}-b`]);
  }

  takeWaiting(): Publication[] {
    const taken = this.waiting;
    this.heardUntil = taken.at(-1)?.timetoken ?? this.heardUntil;
    this.heard.push(...taken);
    return taken;
  }

  /** Sends some of the last messages again, unchanged. */
  repeatOld(): void {
    const old = this.heard.slice(-5).slice(0, this.dice.between(1, 4));
    for (const { message } of old) this.services.realTime.publish(vehicleId, message as VehicleMessage);
  }

  forgetOld(): void {
    this.heard = [];
  }
}
