import { actionsOf, type ScheduleLeg } from '@/planning/schedule/data/scheduleRecords';
import type { Driver } from '../Drivers';
import { workflows } from '../instructionsets/workflows';
import type { RealTime } from '../realtime/RealTime';
import { demoLegs } from './demoLegs';

type Planned = Pick<Driver, 'driverId' | 'userId'>;

/** In what the offices of other companies differ. */
export interface OfficeHabits {
  /** Sorts the trips by time alone. By default the running one comes first. */
  isByTimeAlone?: boolean;
  /** Finished trips stay in the list. */
  listsFinished?: boolean;
  /** Tells the driver of each trip that he has ended as if it had been withdrawn. */
  removesEnded?: boolean;
  /** Sends ids that consist of digits as numbers, or those that are numbers as texts. */
  sendsIdsAs?: 'numbers' | 'texts';
  /** Does not say where the next page begins. */
  nextOffset?: 'missing' | null;
}

/** The planned legs of each driver. */
export class Schedule {
  /** The workflows of the activities in the legs. */
  workflows = workflows;
  habits: OfficeHabits = {};
  private readonly legs = new Map<string, ScheduleLeg[]>();
  /** Legs that a colleague does now. The office still answers for each of them. */
  private readonly ofColleagues: ScheduleLeg[] = [];

  constructor(private readonly realTime: RealTime) {}

  reset(): void {
    this.legs.clear();
    this.ofColleagues.length = 0;
    this.workflows = workflows;
    this.habits = {};
  }

  legsOf({ driverId = '' }: Planned): ScheduleLeg[] {
    const legs = this.legs.get(driverId) ?? demoLegs(driverId);
    this.legs.set(driverId, legs);
    return legs;
  }

  find(driver: Planned, legId: string | undefined): ScheduleLeg | undefined {
    return this.legsOf(driver).find(({ id }) => id === legId);
  }

  /** The leg by itself, for which any driver can ask. */
  findAnywhere(driver: Planned, legId: string | undefined): ScheduleLeg | undefined {
    return this.find(driver, legId) ?? this.ofColleagues.findLast(({ id }) => id === legId);
  }

  /** The legs in the order of the driver's list. */
  listOf(driver: Planned): ScheduleLeg[] {
    const { isByTimeAlone, listsFinished } = this.habits;
    const isFirst = ({ status }: ScheduleLeg) => status === 'pending' && !isByTimeAlone;
    const keyOf = (leg: ScheduleLeg) => (isFirst(leg) ? '' : (leg.firstExecutionTime ?? ''));
    return this.legsOf(driver)
      .filter(({ status }) => status !== 'finished' || listsFinished)
      .sort((one, other) => keyOf(one).localeCompare(keyOf(other)));
  }

  /** The session of a workflow has the id of its action. */
  setSession(driver: Planned, actionId: unknown, isOpen: boolean): void {
    const action = this.legsOf(driver)
      .flatMap(({ missions }) => actionsOf(missions))
      .find(({ id }) => id === actionId);
    if (action) action.workflowSessionId = isOpen ? action.id : undefined;
  }

  /** Changes these fields of a leg, or plans a new one, and tells the driver. */
  save(driver: Planned, { id, ...fields }: Partial<ScheduleLeg> & { id: string }): void {
    const known = this.find(driver, id);
    const leg = Object.assign(known ?? { id, tripId: `trip-of-${id}`, status: 'created' as const }, fields);
    if (!known) this.legsOf(driver).push(leg);
    const changes = Object.keys(fields).map((field) => `updated:${field}`);
    this.tell(driver, known ? 'updated' : 'created', leg, known ? changes : []);
  }

  /** The driver has done all work of this leg. */
  end(driver: Planned, leg: ScheduleLeg): void {
    leg.status = 'finished';
    if (this.habits.removesEnded) this.tell(driver, 'removed', leg, []);
  }

  remove(driver: Planned, legId: string): void {
    const leg = this.takeOut(driver, legId);
    if (leg) this.tell(driver, 'removed', leg, []);
  }

  /** Gives a leg to a colleague. The driver hears only that it has changed. */
  handOver(driver: Planned, legId: string, colleagueId: string): void {
    const leg = this.takeOut(driver, legId);
    if (!leg) return;
    this.ofColleagues.push({ ...leg, driverId: colleagueId });
    this.tell(driver, 'updated', leg, ['updated:driverId']);
  }

  private takeOut(driver: Planned, legId: string): ScheduleLeg | undefined {
    const legs = this.legsOf(driver);
    const index = legs.findIndex(({ id }) => id === legId);
    return index < 0 ? undefined : legs.splice(index, 1)[0];
  }

  /** An answer as this office writes it. */
  write(body: object): unknown {
    const { sendsIdsAs, nextOffset } = this.habits;
    const isNumber = (name: string, value: unknown) => /^id$|Id$/.test(name) && /^\d+$/.test(String(value));
    const inItsWay = { numbers: Number, texts: String };
    const text = JSON.stringify(body, (name, value) => {
      if (name === 'nextOffset' && nextOffset !== undefined) return nextOffset ? undefined : null;
      return sendsIdsAs && isNumber(name, value) ? inItsWay[sendsIdsAs](value) : value;
    });
    return JSON.parse(text);
  }

  private tell({ driverId, userId = '' }: Planned, event: string, leg: ScheduleLeg, changes: string[]): void {
    this.realTime.sendEvent({
      detailType: `scheduled.trip.${event}`,
      detail: { event, tripId: leg.tripId, legId: leg.id, changes },
      detailHeader: { userId, driverId },
    });
  }
}
