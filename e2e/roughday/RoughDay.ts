import { type CDPSession, expect, type Locator, type Page } from '@playwright/test';
import type { RunningServices } from '../../services/startServices';
import type { ArrivedRequest } from '../../services/TestSwitches';
import { tapInARow } from '../support/doubleTap';
import { type Network, setNetwork } from '../support/network';
import { readStoredTexts } from '../support/readDevice';
import type { Dice } from './Dice';

/** A kind of work that a driver repeats, with a diary of what he has done. Each feature can add its own. */
export interface Errand {
  /** The addresses of the requests that report this work to the office. */
  reportedTo?: RegExp;
  /** Runs before the first disturbance. Waits until the phone has saved the data that it cannot load in a dead spot. */
  setOut?(day: RoughDay): Promise<void>;
  /** Does the work once. Starts and ends on the main screen, and uses `day.take` for each step that is reported. */
  run(day: RoughDay): Promise<void>;
  /** Throws unless the office has exactly the work in the diary. Repeated reports are left out. */
  judge(reports: ArrivedRequest[]): void;
  /** Runs at the end of the day, when everything has arrived. Throws unless the app shows the same work. */
  lookBack?(day: RoughDay): Promise<void>;
}

export interface Step {
  /** Visible where the step can be taken, also after a restart. */
  from: Locator;
  /** Fills in everything that is needed, also before another try, and returns the control that takes the step. */
  prepare(): Promise<Locator> | Locator;
  /** Visible when the app has accepted the step, also after a restart. */
  to: Locator;
  /** After a restart, opens the page with `from` or `to`. */
  findAgain?(): Promise<void>;
  /**
   * Whether the app, if it has a network, accepts the step only after the answer of the office. The driver then waits
   * for the end of an outage.
   */
  waitsForOffice?: boolean;
}

/** "kill" is listed twice, because most kills are too late to interrupt a write. */
const disturbances = [
  'kill',
  'kill',
  'double tap',
  'burst of taps',
  'dead spot',
  'silence',
  'lost answer',
  'single 500',
  500,
  502,
  503,
] as const;
type Disturbance = (typeof disturbances)[number];

const backendPaths = ['/v1/', '/v2/', '/oauth/', '/status'];
const chatPath = '/chat/sendMessage';

const tapsOf: { readonly [Kind in Disturbance]?: [fewest: number, most: number] } = {
  'double tap': [2, 2],
  'burst of taps': [3, 6],
};

/** Milliseconds for which the driver waits before he assumes an outage. */
const patience = 2000;

/** A day on which the app is killed at random, the network and the backend fail, and the driver taps too often. */
export class RoughDay {
  readonly counts: Record<string, number> = { steps: 0, 'kills before the step was shown': 0 };
  private devTools?: CDPSession;
  private disturbanceCount = 0;
  /** The number of steps until the network or the backend is back. */
  private badSteps = 0;
  private network: Network = true;
  /** The events of the day, each with the number of requests that had arrived by then. */
  private readonly events: { what: string; arrivedCount: number }[] = [];

  constructor(
    readonly page: Page,
    readonly dice: Dice,
    private readonly services: RunningServices,
    private readonly errands: readonly Errand[],
  ) {}

  /** On a phone that is `slowdown` times slower, more can happen before a step is saved. */
  async live(disturbanceCount: number, slowdown = 1): Promise<void> {
    this.devTools = await this.page.context().newCDPSession(this.page);
    await this.devTools.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
    for (const errand of this.errands) await errand.setOut?.(this);
    this.services.switches.arrived = [];
    while (this.disturbanceCount < disturbanceCount) {
      for (const errand of this.dice.shuffle(this.errands)) await errand.run(this);
    }

    await this.catchUp(async () => this.judge());
    for (const errand of this.errands) await errand.lookBack?.(this);
    this.judge();
  }

  /** Takes the step with any disturbance. After a kill, takes it again if the app asks for it. */
  async take(step: Step): Promise<void> {
    while (!(await this.tryOnce(step))) {
      if (await this.isTakenAfterAll(step)) return;
    }
    await expect(step.to).toBeVisible();
  }

  /**
   * Returns whether the driver has seen the step accepted. If not, the app was killed, and the step may count or not.
   */
  async tryOnce(step: Step): Promise<boolean> {
    this.count('steps');
    await expect(step.from).toBeVisible();
    const control = await step.prepare();
    // The disturbance is meant for the step, and not for the way to its control.
    await control.waitFor();
    const disturbance = await this.disturb();
    await this.tapAs(disturbance, control);
    if (disturbance === 'kill') {
      const wasAccepted = await this.kill(step.to);
      await step.findAgain?.();
      return wasAccepted;
    }
    if (step.waitsForOffice && this.network) await this.sitOutOutage(step.to);
    await expect(step.to).toBeVisible();
    return true;
  }

  async untilSaved(text: string): Promise<void> {
    await expect.poll(async () => (await readStoredTexts(this.page, 'values')).includes(text)).toBe(true);
  }

  /** A tap that only opens another page. */
  async tap(control: Locator): Promise<void> {
    if (this.dice.between(1, 4) > 1) return control.tap();
    const disturbance = this.dice.pick(['double tap', 'burst of taps'] as const);
    this.disturbanceCount += 1;
    this.count(disturbance);
    await this.tapAs(disturbance, control);
  }

  private tapAs(disturbance: Disturbance | undefined, control: Locator): Promise<void> {
    const taps = disturbance && tapsOf[disturbance];
    if (!taps) return control.tap();
    return tapInARow(control, { count: this.dice.between(...taps), gap: this.dice.between(80, 350) });
  }

  private async disturb(): Promise<Disturbance | undefined> {
    if (this.badSteps > 0 && --this.badSteps === 0) await this.clearUp();
    if (this.dice.between(1, 4) === 1) return undefined;
    const thrown = this.dice.pick(disturbances);
    // After three answers with the status 500, a request lets later ones pass, but the diaries expect the original
    // order.
    const isRepeat = String(thrown).endsWith('500') && this.arrivedReports().at(-1)?.status === 500;
    const disturbance = isRepeat ? 503 : thrown;
    this.disturbanceCount += 1;
    this.count(String(disturbance));
    if (disturbance === 'kill' || tapsOf[disturbance]) return disturbance;

    await this.clearUp();
    this.badSteps = this.dice.between(1, 4);
    const { switches } = this.services;
    if (disturbance === 'dead spot' || disturbance === 'silence') {
      this.network = disturbance === 'silence' ? 'silent' : false;
      await setNetwork(this.page, this.network);
    }
    for (const path of backendPaths) {
      if (typeof disturbance === 'number') switches.answerWith({ path, status: disturbance });
      if (path === '/status') continue;
      if (disturbance === 'lost answer') switches.answerWith({ path, hangUp: 'after', times: 1 });
      if (disturbance === 'single 500') switches.answerWith({ path, status: 500, times: 1 });
    }
    if (typeof disturbance === 'number') switches.answerWith({ path: chatPath, hangUp: 'before' });
    if (disturbance === 'lost answer') switches.answerWith({ path: chatPath, hangUp: 'after', times: 1 });
    if (disturbance === 'single 500') switches.answerWith({ path: chatPath, status: 500, times: 1 });
    return disturbance;
  }

  private async clearUp(): Promise<void> {
    this.services.switches.answerNormally();
    if (this.network !== true) await setNetwork(this.page, true);
    this.network = true;
  }

  /**
   * Ends all disturbances and waits for `check`. Switching the network off and on makes the app try at once, and not
   * within half a minute.
   */
  private async catchUp(check: () => Promise<void>): Promise<void> {
    await this.clearUp();
    await expect(async () => {
      await setNetwork(this.page, false);
      await setNetwork(this.page, true);
      await expect(check).toPass({ timeout: 15_000, intervals: [100] });
    }).toPass();
  }

  /** If the outage takes too long for the driver, it is ended. The result must be the same. */
  private async sitOutOutage(sign: Locator): Promise<void> {
    await sign
      .waitFor({ timeout: patience })
      .catch(() => this.catchUp(() => sign.waitFor({ timeout: patience })));
  }

  /** Kills the app and opens it again. Returns whether the driver had seen `sign` before. */
  private async kill(sign: Locator): Promise<boolean> {
    const { page, dice } = this;
    const wait = dice.pick([0, dice.between(1, 60), dice.between(60, 300), 'until it is shown'] as const);
    const devTools = this.devTools!;
    if (wait === 'until it is shown') await sign.waitFor({ timeout: patience }).catch(() => undefined);
    else if (wait > 0) await new Promise((resolve) => setTimeout(resolve, wait));
    await devTools.send('Emulation.setScriptExecutionDisabled', { value: true });
    const wasSeen = await sign.isVisible();
    if (!wasSeen) this.count('kills before the step was shown');
    await page.goto('about:blank');
    await devTools.send('Emulation.setScriptExecutionDisabled', { value: false });
    this.count('restarts');
    // The vehicle has moved a little, so that a repeated step differs from a copy of the first try.
    await page.context().setGeolocation({ latitude: 52.09, longitude: 5.12 + this.counts.restarts! / 1e6 });
    await page.goto('/');
    return wasSeen;
  }

  private async isTakenAfterAll({ from, to }: Step): Promise<boolean> {
    let isTaken = false;
    await expect(async () => {
      // On a tablet, the last question is visible beside the next one.
      const isAskedAgain = await from.isVisible();
      isTaken = await to.isVisible();
      expect(isAskedAgain || isTaken).toBe(true);
    }).toPass({ intervals: [100] });
    return isTaken;
  }

  private arrivedReports(until?: number): ArrivedRequest[] {
    const isReport = ({ url }: ArrivedRequest) =>
      this.errands.some(({ reportedTo }) => reportedTo?.test(url));
    return this.services.switches.arrived.slice(0, until).filter(isReport);
  }

  /** Throws unless the office has what every errand expects. */
  judge(): void {
    // The app may have been killed before it has saved the answer to its last request, which can also arrive after the
    // kill.
    const arrived = this.arrivedReports();
    const cutOff = new Set(
      this.events
        .filter(({ what }) => what === 'restarts')
        .map(({ arrivedCount }) => this.arrivedReports(arrivedCount).length)
        .flatMap((count) => [arrived[count - 1], arrived[count]]),
    );
    const lastCopies = new Map<string, ArrivedRequest>();
    const reports: ArrivedRequest[] = [];
    const taken = arrived.filter(({ status = 500 }) => status < 300);
    for (const report of taken) {
      // A late copy also contains the time of the step.
      const time = { isOfflineFeedback: undefined, offlineFeedbackTime: undefined };
      const content = JSON.stringify([report.url, { ...Object(report.body), ...time }]);
      const copy = lastCopies.get(content);
      if (!copy || (copy.answered && !cutOff.has(copy))) reports.push(report);
      lastCopies.set(content, report);
    }
    for (const errand of this.errands)
      errand.judge(reports.filter(({ url }) => errand.reportedTo?.test(url)));
    this.counts.reports = reports.length;
    this.counts['reports that came again after a lost answer'] = taken.length - reports.length;
  }

  /** The events of the day and the reports that arrived between them, in a line each. */
  tell(): string {
    const { arrived } = this.services.switches;
    const reports = new Set(this.arrivedReports());
    return [...arrived, undefined]
      .flatMap((request, index) => [
        ...this.events.filter(({ arrivedCount }) => arrivedCount === index).map(({ what }) => what),
        ...(request && reports.has(request)
          ? [
              `  ${request.status} ${request.answered} ${request.url} ${JSON.stringify(request.body).slice(0, 400)}`,
            ]
          : []),
      ])
      .join('\n');
  }

  private count(what: string): void {
    this.events.push({ what, arrivedCount: this.services.switches.arrived.length });
    this.counts[what] = (this.counts[what] ?? 0) + 1;
  }
}
