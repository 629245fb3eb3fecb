import { officeClock } from './officeClock';

export interface FleetVehicle {
  assetId: string;
  licensePlate: string;
  displayName: string;
  internalCode: string;
  inUse: boolean;
  /** A driver uses the vehicle with his card, so nobody else can take it. */
  tachoLinked: boolean;
  organizationId: string;
}

interface Link {
  assetId: string;
  assignmentId: string;
  time: string;
  /** Whether the driver's card is in the tachograph of the vehicle. */
  byCard: boolean;
}

const size = 500;
const pageSize = 20;
const letters = 'ABCDEFGHJKLMNPRSTVXZ';

/** The vehicles of an organisation on the fleet platform, and their drivers. */
export class Fleet {
  private readonly vehicles = Array.from({ length: size }, (_, index) => makeVehicle(index));
  private links = new Map<string, Link>();
  /** Drivers whose vehicle was taken by another one. */
  private ousted = new Set<string>();
  private lastAssignment = 0;
  private lastLinkTime = 0;

  reset(): void {
    this.lastLinkTime = 0;
    this.links.clear();
    this.ousted.clear();
  }

  find(assetId: unknown): FleetVehicle | undefined {
    const vehicle = this.vehicles.find((candidate) => candidate.assetId === assetId);
    return vehicle && this.now(vehicle);
  }

  /** A page of the vehicles whose licence plate contains the text. */
  page(offset: number, licensePlate = '') {
    const found = this.vehicles.filter((vehicle) =>
      vehicle.licensePlate.toLowerCase().includes(licensePlate.toLowerCase()),
    );
    const assets = found.slice(offset, offset + pageSize).map((vehicle) => this.now(vehicle));
    const nextOffset = offset + pageSize < found.length ? offset + pageSize : undefined;
    return {
      assets,
      tachoLinkedAssets: assets.filter(({ tachoLinked }) => tachoLinked),
      metadata: { pagination: { offset, nextOffset } },
    };
  }

  /** Links the vehicle to the driver, even if another one has it. Does nothing when either is linked by a card. */
  link(driverId: string, assetId: string): Link | undefined {
    if (this.find(assetId)?.tachoLinked !== false || this.links.get(driverId)?.byCard) return undefined;
    return this.give(driverId, assetId, false);
  }

  /** Links the vehicle to the driver whose card is put into its tachograph. */
  insertCard(driverId: string, assetId: string): Link {
    return this.give(driverId, assetId, true);
  }

  private give(driverId: string, assetId: string, byCard: boolean): Link {
    for (const [holder, link] of this.links) {
      if (link.assetId !== assetId || holder === driverId) continue;
      this.links.delete(holder);
      this.ousted.add(holder);
    }
    this.lastAssignment += 1;
    const assignmentId = `asg-${this.lastAssignment}`;
    // Every link has another time, because the later of two counts.
    this.lastLinkTime = Math.max(officeClock.now(), this.lastLinkTime + 1);
    const link = { assetId, assignmentId, time: new Date(this.lastLinkTime).toISOString(), byCard };
    this.links.set(driverId, link);
    this.ousted.delete(driverId);
    return link;
  }

  unlink(driverId: string): void {
    this.links.delete(driverId);
    this.ousted.delete(driverId);
  }

  linkOf(driverId: string): Link | undefined {
    return this.links.get(driverId);
  }

  /** The driver's vehicle as the platform reports it. Empty when another driver has taken it. */
  statusOf(driverId: string): object {
    const link = this.links.get(driverId);
    if (!link) return this.ousted.has(driverId) ? {} : { linkMethod: 'default' };
    return {
      linkMethod: link.byCard ? 'tacho' : 'mobile',
      assignmentId: link.assignmentId,
      timeStamp: link.time,
      assetDetail: this.find(link.assetId),
    };
  }

  private now(vehicle: FleetVehicle): FleetVehicle {
    const link = [...this.links.values()].find(({ assetId }) => assetId === vehicle.assetId);
    return {
      ...vehicle,
      inUse: vehicle.inUse || link !== undefined,
      tachoLinked: vehicle.tachoLinked || link?.byCard === true,
    };
  }
}

function makeVehicle(index: number): FleetVehicle {
  const number = 101 + index;
  const letter = (place: number) => letters[(2 * index + place) % letters.length];
  const tachoLinked = index % 50 === 2;
  return {
    assetId: `a-${number}`,
    licensePlate: `${letter(0)}${letter(1)}-${number}`,
    displayName: `Truck ${number}`,
    internalCode: String(number),
    inUse: tachoLinked || index % 7 === 0,
    tachoLinked,
    organizationId: 'org-1',
  };
}
