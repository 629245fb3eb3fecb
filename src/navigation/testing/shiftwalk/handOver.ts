import type { Dice } from '~/e2e/roughday/Dice';
import type { RunningPhone } from './loadPhone';

/** A driver whose vehicle another one has just linked. */
export interface OustedDriver {
  /** The process of the app that runs now. */
  readonly phone: RunningPhone;
  readonly story: string[];
  /** When the other driver has linked it, in milliseconds since 1970. */
  readonly taken: number;
  pass(milliseconds: number): void;
  setNetwork(isOnline: boolean): Promise<void>;
  restart(): Promise<void>;
  /** A push tells the app of it. */
  hearByPush(): Promise<void>;
  /** The vehicle's channel tells the app of it. */
  hearOnChannel(): void;
  /** The phone has moved from one time to the other, in whatever car. */
  drive(from: number, until: number): Promise<void>;
}

/** Times in milliseconds since 1970. */
export interface LastWork {
  /** Begin and end of his last step in the app, or the hand-over. */
  step: readonly [from: number, until: number];
  /** The end of a later drive, if it may have been work. */
  drive?: number;
}

const minute = 60_000;
const hour = 60 * minute;
/** Whoever has the app open by then may still be at work. */
const longestDrive = 5 * hour;

/** Hours after the hand-over: the way home, an evening out, the way to work, trips at the weekend. */
const privateDrives = [
  [0.3, 0.8],
  [5.4, 5.7],
  [14.2, 14.7],
  [44, 45],
  [62, 62.9],
] as const;

/** He has left the vehicle to a colleague without signing out. The phone takes his own car for it. */
export async function goesHome(driver: OustedDriver, dice: Dice): Promise<LastWork> {
  const { taken } = driver;
  const hours = dice.pick([0.1, 2, 6, 15, 63]);
  const news = dice.pick(['push', 'push to a phone that was off', 'channel', 'channel, unseen'] as const);
  driver.story.push(`  goes home and opens the app after ${hours} hours. News by ${news}`);
  const wasOff = news === 'push to a phone that was off';
  await driver.phone.leaveApp();
  if (news === 'push') await driver.hearByPush();
  let drive: number | undefined;
  let passed = 0;
  for (const [from, until] of wasOff ? [] : privateDrives) {
    if (until > hours) break;
    driver.pass((until - passed) * hour);
    passed = until;
    drive = taken + until * hour;
    await driver.drive(taken + from * hour, drive);
  }
  driver.pass((hours - passed) * hour);
  if (wasOff) await driver.hearByPush();
  if (news === 'channel, unseen') driver.hearOnChannel();
  else if (dice.between(0, 1) === 0) await driver.restart();
  else await driver.phone.openApp();
  if (news === 'channel') driver.hearOnChannel();
  const mayBeWork = hours * hour < longestDrive && news !== 'channel, unseen';
  return { step: [taken, taken], drive: mayBeWork ? drive : undefined };
}

/** A colleague has mistyped the code of another vehicle. He works on, and has no network. */
export async function worksOn(driver: OustedDriver, dice: Dice): Promise<LastWork> {
  const { taken } = driver;
  const isAlwaysOpen = dice.between(0, 1) === 0;
  driver.story.push(`  works on without network${isAlwaysOpen ? ', with the app always on screen' : ''}`);
  await driver.setNetwork(false);
  let last: LastWork = { step: [taken, taken] };
  for (let legs = dice.between(1, 5); legs > 0; legs--) {
    if (dice.between(0, 1) === 0) last = { step: last.step, drive: await drives() };
    if (!isAlwaysOpen) await driver.phone.openApp();
    if (dice.between(0, 2) === 0) continue;
    driver.pass(dice.between(1, 90) * minute);
    const from = Date.now();
    const step = await driver.phone.work(dice.pick(['Refuelling', 'Border', 'Loading', undefined]));
    if (step) last = { step: [from, Date.now()] };
    driver.story.push(`  ${new Date(from).toISOString()} ${step}`);
  }
  await driver.setNetwork(true);
  driver.hearOnChannel();
  return last;

  async function drives(): Promise<number | undefined> {
    if (!isAlwaysOpen) await driver.phone.leaveApp();
    const from = Date.now() + minute;
    driver.pass(dice.between(10, 270) * minute);
    const until = Date.now();
    driver.story.push(`  ${new Date(until).toISOString()} has driven since ${new Date(from).toISOString()}`);
    await driver.drive(from, until);
    return isAlwaysOpen || until - taken < longestDrive ? until : undefined;
  }
}
