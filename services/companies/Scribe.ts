import type { Dice } from '~/e2e/roughday/Dice';
import type { Translations } from '../instructionsets/InstructionSetWriter';

const instructions =
  'Look at the seal, the temperature and the papers before you open the doors of the trailer, and call us first. ';

/** What people put into the fields of a back office. */
const hands: readonly ((text: string) => string)[] = [
  ...Array<(text: string) => string>(8).fill((text) => text),
  (text) => `${text}: "front" & 'rear' <left>`,
  (text) => `${text} 🚚📦`,
  (text) => `${text}\nand then wait`,
  (text) => `${text} {0} {{name}} %s 100%`,
  (text) => `${instructions.repeat(6)}${text}`,
  (text) => ` ${text} `,
];

/** The languages of the phones. No company has thought of French. */
export const driverLanguages = ['en', 'en', 'nl', 'pl', 'fr'];

/** In how many of five texts a company has thought of English, Dutch, German and Polish. */
const habits = [
  [5, 5, 5, 5],
  [5, 0, 0, 0],
  [0, 5, 0, 0],
  [1, 5, 0, 0],
  [5, 1, 0, 2],
  [0, 2, 5, 1],
] as const;

/** The person who writes the texts of a company. */
export class Scribe {
  private readonly habit: readonly number[];
  /** He does not number what is alike: all questions can have the same text. */
  private readonly isTerse: boolean;

  constructor(private readonly dice: Dice) {
    this.habit = dice.pick(habits);
    this.isTerse = dice.between(0, 3) === 0;
  }

  write(text: string): Translations {
    return this.translate(this.dice.pick(hands)(this.isTerse ? text.replace(/ \d+$/, '') : text));
  }

  /** The same words in each language that he thinks of, and in his own. */
  translate(text: string): Translations {
    const isWritten = (chances: number) => chances === 5 || this.dice.between(1, 5) <= chances;
    const texts = this.habit.map((chances) =>
      isWritten(chances) ? text : this.dice.pick([undefined, undefined, '']),
    );
    return texts as unknown as Translations;
  }
}
