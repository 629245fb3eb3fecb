import type { Dice } from '~/e2e/roughday/Dice';

/** What the phone can tell of its place. */
export interface Sight {
  /** Milliseconds since 1970. */
  time: number;
  metres: number;
  /** Unset when the phone does not know it. */
  kph?: number;
  accuracy: number;
}

/** A moment at which the truck's day changes. The phone may name any one between these two. */
export interface Turn {
  actionId: string;
  earliest: number;
  latest: number;
}

const second = 1000;
/** A phone that has just been woken needs a moment. */
const slack = 5 * second;
/** Nobody sees more than a steady drive in what comes between these. */
const steadyRhythm = [20, 50] as const;
/** So long after every change the phone reports as often as the app has asked for. */
const liveliness = 90 * second;

/** A truck on its road, as it truly moves. Its phone looks out of the window from time to time. */
export class Truck {
  readonly turns: Turn[] = [];
  metres = 0;
  /** How the phone finds itself, if at all. Neither masts nor the Wi-Fi around tell how fast it is. */
  reception: 'satellites' | 'wifi' | 'masts' | 'none' = 'satellites';
  private readonly otherStreet: number;
  private lastSight: number;
  private nextSight: number;
  /** Since when it has moved as it moves now. */
  private changed: number;
  private stopped = 0;
  private timesSeenStanding = 0;
  /** Those that nobody has seen yet. */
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

  /** From here on the truck drives. The phone knows it when it next sees something. */
  setsOff(): void {
    this.turn('1', this.time);
  }

  /** From here on it stands, or goes on with what is open. */
  comesToRest(actionId = '2'): void {
    this.stopped = this.time;
    // On a road where nothing was seen the end of the drive is a matter of reckoning.
    this.turn(actionId, Math.min(this.lastSight, this.time));
  }

  /** The app begins that by itself, because a workflow says so, and the truck drives on. */
  passes(actionId: string): void {
    this.turn(actionId, this.time, true);
    this.setsOff();
  }

  /** A stop counts after a minute. What the driver begins before that follows his drive. */
  forgetShortRest(): void {
    const rest = this.turns.at(-1);
    if (rest?.actionId !== '1' && this.time - this.stopped < 60 * second) this.turns.pop();
  }

  /** The driver says what he does. */
  begins(actionId: string): void {
    this.turns.push({ actionId, earliest: this.time, latest: this.time + slack });
  }

  private turn(actionId: string, earliest: number, isDriving = actionId === '1'): void {
    const turn = { actionId, earliest: earliest - slack, latest: Number.POSITIVE_INFINITY, isDriving };
    this.turns.push(turn);
    this.open.push(turn);
  }

  private async lookOut(kph: number): Promise<void> {
    const { phone, reception, dice } = this;
    const isSteady = this.time - this.changed > liveliness;
    const pause = isSteady ? dice.between(...steadyRhythm) * second : phone.interval;
    this.nextSight = this.time + Math.max(pause, phone.interval);
    if (reception === 'none') return phone.wait();
    if (reception === 'masts') {
      const place = this.metres + dice.between(-2000, 2000);
      return phone.see({ time: this.time, metres: place, accuracy: dice.between(500, 3000) });
    }
    this.lastSight = this.time;
    this.timesSeenStanding = kph > 0 ? 0 : this.timesSeenStanding + 1;
    // Only a second look shows that a truck stands whose speed the phone does not know.
    const isKnown = ({ isDriving }: { isDriving: boolean }) =>
      isDriving ? kph > 0 : this.timesSeenStanding > 1;
    for (const turn of this.open.filter(isKnown)) turn.latest = this.time + slack;
    this.open = this.open.filter((turn) => !isKnown(turn));
    if (reception === 'satellites') {
      const accuracy = dice.between(3, 30);
      // Satellites see a truck wander that stands.
      const wandering = kph === 0 ? dice.between(-accuracy, accuracy) / 2 : 0;
      await phone.see({ time: this.time, metres: this.metres + wandering, kph, accuracy });
      return;
    }
    // Now and then a network is taken for the one that it was in another street.
    const error = (dice.between(1, 8) === 1 ? this.otherStreet : 0) + dice.between(0, 20);
    await phone.see({ time: this.time, metres: this.metres + error, accuracy: dice.between(35, 95) });
  }
}
