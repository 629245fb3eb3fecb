import { actionsOf, type ScheduleLeg } from '@/planning/schedule/data/scheduleRecords';
import type { Driver } from '../Drivers';
import { workflows } from '../instructionsets/workflows';
import type { RealTime } from '../realtime/RealTime';
import { demoLegs } from './demoLegs';

type Planned = Pick<Driver, 'driverId' | 'userId'>;

/** The planned legs of each driver. */
export class Schedule {
  /** The workflows of the activities in the legs. */
  workflows = workflows;
  private readonly legs = new Map<string, ScheduleLeg[]>();

  constructor(private readonly realTime: RealTime) {}

  reset(): void {
    this.legs.clear();
    this.workflows = workflows;
  }

  legsOf({ driverId = '' }: Planned): ScheduleLeg[] {
    const legs = this.legs.get(driverId) ?? demoLegs(driverId);
    this.legs.set(driverId, legs);
    return legs;
  }

  find(driver: Planned, legId: string | undefined): ScheduleLeg | undefined {
    return this.legsOf(driver).find(({ id }) => id === legId);
  }

  /** The legs in the order of the driver's list: the running one first. Finished legs are left out. */
  openLegsOf(driver: Planned): ScheduleLeg[] {
    const keyOf = (leg: ScheduleLeg) => (leg.status === 'pending' ? '' : (leg.firstExecutionTime ?? ''));
    return this.legsOf(driver)
      .filter(({ status }) => status !== 'finished')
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

  remove(driver: Planned, legId: string): void {
    const leg = this.find(driver, legId);
    if (!leg) return;
    this.legsOf(driver).splice(this.legsOf(driver).indexOf(leg), 1);
    this.tell(driver, 'removed', leg, []);
  }

  private tell({ driverId, userId = '' }: Planned, event: string, leg: ScheduleLeg, changes: string[]): void {
    this.realTime.sendEvent({
      detailType: `scheduled.trip.${event}`,
      detail: { event, tripId: leg.tripId, legId: leg.id, changes },
      detailHeader: { userId, driverId },
    });
  }
}
