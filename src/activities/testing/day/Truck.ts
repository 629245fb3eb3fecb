import type { Dice } from '~/e2e/roughday/Dice';

/** A position as the phone can tell it. */
export interface Sight {
  /** Milliseconds since 1970. */
  time: number;
  metres: number;
  /** Absent if the phone does not know the speed. */
  kph?: number;
  accuracy: number;
}

/** A change in the truck's day. The phone may name any time from `earliest` to `latest`. */
export interface Turn {
  actionId: string;
  earliest: number;
  latest: number;
}

const second = 1000;
/** The time that a phone needs after it has been woken. */
const slack = 5 * second;
/** By so much the time of a stop that nobody saw may be wrong. */
const guess = 10 * 60 * second;
/** Seconds between two positions of a steady drive. */
const steadyRhythm = [20, 50] as const;
/** After every change, the phone reports for this long as often as the app has asked for. */
const liveliness = 90 * second;

/** A truck on its road, as it truly moves. Its phone looks at the position from time to time. */
export class Truck {
  readonly turns: Turn[] = [];
  metres = 0;
  /**
   * How the phone locates itself, if at all. Masts and Wi-Fi networks do not give the speed. Few satellites do, but not
   * an exact place.
   */
  reception: 'satellites' | 'few satellites' | 'wifi' | 'masts' | 'none' = 'satellites';
  private readonly otherStreet: number;
  private lastSight: number;
  private nextSight: number;
  /** The time at which the present movement, or the stop, began. */
  private changed: number;
  private stopped = 0;
  /** When the phone first saw that the truck no longer moves. */
  private seenStanding?: number;
  /** Whether the last place was wrong. */
  private isMisled = false;
  /** Changes that the phone has not seen yet. */
  private open: (Turn & { isDriving: boolean })[] = [];

  constructor(
    public time: number,
    private readonly dice: Dice,
    private readonly phone: {
      readonly interval: number;
      see(sight: Sight): Promise<void>;
      wait(): Promise<void>;
    },
  ) {
    this.otherStreet = dice.between(150, 400);
    this.lastSight = this.nextSight = this.changed = time;
  }

  async moves(seconds: number, kph: number): Promise<void> {
    const end = this.time + seconds * second;
    this.changed = this.time;
    this.nextSight = Math.min(this.nextSight, this.time + this.phone.interval);
    while (this.time < end) {
      const step = Math.max(0, Math.min(this.nextSight, end) - this.time);
      this.time += step;
      this.metres += ((kph / 3.6) * step) / second;
      if (this.time >= this.nextSight) await this.lookOut(kph);
    }
  }

  /** The truck begins to drive. The phone learns of it with its next position. */
  setsOff(): void {
    this.turn('1', this.time);
  }

  /** The truck stops. The driver rests, or goes on with unfinished work. */
  comesToRest(actionId = '2'): void {
    this.stopped = this.time;
    // After a stretch without positions, the end of the drive can only be estimated.
    this.turn(actionId, Math.max(this.lastSight, this.time - guess));
  }

  /** A workflow makes the app begin this activity by itself, while the truck drives on. */
  passes(actionId: string): void {
    this.turn(actionId, this.time, true);
    this.setsOff();
  }

  /** A stop counts only after a minute. Work that begins before that follows directly on the drive. */
  forgetShortRest(): void {
    const rest = this.turns.at(-1);
    if (rest?.actionId !== '1' && this.time - this.stopped < 60 * second) this.turns.pop();
  }

  /** The driver chooses an activity. */
  begins(actionId: string): void {
    this.turns.push({ actionId, earliest: this.time, latest: this.time + slack });
  }

  private turn(actionId: string, earliest: number, isDriving = actionId === '1'): void {
    const turn = {
      actionId,
      earliest: earliest - slack,
      latest: isDriving ? Number.POSITIVE_INFINITY : this.time + guess,
      isDriving,
    };
    this.turns.push(turn);
    this.open.push(turn);
  }

  private async lookOut(kph: number): Promise<void> {
    const { phone, reception, dice } = this;
    const isSteady = this.time - this.changed > liveliness;
    const pause = isSteady ? dice.between(...steadyRhythm) * second : phone.interval;
    this.nextSight = this.time + Math.max(pause, phone.interval);
    if (reception === 'none') return phone.wait();
    if (reception === 'masts' || reception === 'few satellites') {
      const place = this.metres + dice.between(-2000, 2000);
      const seen = reception === 'masts' ? undefined : kph;
      return phone.see({ time: this.time, metres: place, kph: seen, accuracy: dice.between(500, 3000) });
    }
    // Between high walls a place can be wrong by far, although the phone is sure of it. Nobody could tell that right after
    // a tunnel, of two in a row, or with a phone that seldom looks: it then sees a stop some minutes late.
    const isOftenSeen = phone.interval < 60 * second;
    const isWrong = isOftenSeen && reception === 'satellites' && isSteady && dice.between(1, 100) === 1;
    this.isMisled = isWrong && !this.isMisled;
    if (this.isMisled) {
      return phone.see({
        time: this.time,
        metres: this.metres + dice.between(-3000, 3000),
        kph,
        accuracy: 10,
      });
    }
    this.lastSight = this.time;
    this.seenStanding = kph > 0 ? undefined : (this.seenStanding ?? this.time);
    // If the phone does not know the speed, it takes two positions to see that the truck stands, and the longer the more
    // inexact they are.
    const proof = (reception === 'wifi' ? 28 : 9) * second;
    const isKnown = ({ isDriving }: { isDriving: boolean }) =>
      isDriving ? kph > 0 : this.time - (this.seenStanding ?? this.time) >= proof;
    for (const turn of this.open.filter(isKnown)) turn.latest = Math.min(turn.latest, this.time + slack);
    this.open = this.open.filter((turn) => !isKnown(turn));
    if (reception === 'satellites') {
      const accuracy = dice.between(3, 30);
      // By satellite, a standing truck seems to wander.
      const wandering = kph === 0 ? dice.between(-accuracy, accuracy) / 2 : 0;
      await phone.see({ time: this.time, metres: this.metres + wandering, kph, accuracy });
      return;
    }
    // The position is wrong if the phone knows a network from its former place in another street.
    const error = (isOftenSeen && dice.between(1, 8) === 1 ? this.otherStreet : 0) + dice.between(0, 20);
    await phone.see({ time: this.time, metres: this.metres + error, accuracy: dice.between(35, 95) });
  }
}
