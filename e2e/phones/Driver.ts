import { setTimeout as wait } from 'node:timers/promises';
import type { Phone } from './device/Phone';
import type { ViewLine } from './device/Screen';

/** A test id, or the text of a view. */
type Name = string | RegExp;

/** A busy machine takes longer to store an instruction set than any phone. */
const patience = 90_000;

const isDisabled = (line: ViewLine) =>
  line.some(({ props }) => (props.accessibilityState as { disabled?: boolean } | undefined)?.disabled);

/** Looks at the screen and taps it like a driver. Each step waits until it is possible. */
export class Driver {
  constructor(private readonly phone: Phone) {}

  async sees(name: Name, isReady = (_: ViewLine) => true): Promise<ViewLine> {
    const end = Date.now() + patience;
    for (;;) {
      await wait(50);
      const line = this.phone.screen.find(name);
      if (line && isReady(line)) return line;
      if (this.phone.faults.size > 0 || Date.now() > end) {
        throw new Error(`Waited for ${name}. On view: ${this.phone.screen.describe()}`);
      }
    }
  }

  async taps(name: Name): Promise<void> {
    const [view] = await this.reaches(name);
    this.phone.screen.tap(view);
  }

  async types(name: Name, text: string): Promise<void> {
    const [view] = await this.reaches(name);
    this.phone.screen.type(view, text);
  }

  /** Waits until the last step has had its effect. */
  private reaches(name: Name): Promise<ViewLine> {
    return this.sees(name, (line) => !this.phone.isBusy && !isDisabled(line));
  }

  /** The free space in points that the surrounding views keep below it. */
  async roomBelow(name: Name): Promise<number> {
    const [, ...around] = await this.sees(name);
    return around.reduce((room, { props }) => room + Number(props.paddingBottom ?? 0), 0);
  }

  opensTab(page: string): Promise<void> {
    return this.taps(`bottomNavigation${page}`);
  }

  /** Signs in after the very first start of the app. */
  async signsIn(userName: string, password: string): Promise<void> {
    this.phone.open();
    await this.taps('privacyConfirmation');
    await this.taps('Continue');
    await this.types('email', userName);
    await this.types('password', password);
    await this.taps('signIn');
  }

  /** Begins the shift of a driver of the older platform, from the very first start of the app. */
  async beginsShift(): Promise<void> {
    await this.answersForShift();
    await this.taps('Confirm');
  }

  /** Answers all questions at the beginning of the shift, but does not confirm them yet. */
  async answersForShift(): Promise<void> {
    await this.signsIn('anna@corvanta.test', 'Trucks-2024');
    await this.types('vehicleCode', '123');
    await this.taps('linkVehicle');
    await this.goesOn('Check your vehicle before you leave.');
    await this.answers('Odometer', '120500');
    await this.chooses('Is the vehicle in order?', 'Yes');
    await this.answers('Licence plate of the trailer', 'OT-41-BX');
    await this.goesOn('Start of your shift');
  }

  async answers(question: string, answer: string): Promise<void> {
    await this.sees(question);
    await this.types('alphaNumericEntryField', answer);
    await this.taps('Next');
  }

  /** Taps "Next" at a question that needs no more input. */
  async goesOn(question: string): Promise<void> {
    await this.sees(question);
    await this.taps('confirmActionButton');
  }

  async chooses(question: string, answer: string): Promise<void> {
    await this.sees(question);
    await this.taps(answer);
  }
}
