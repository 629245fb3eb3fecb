import { InstructionType, type PlanningLevelType } from 'questionpath';
import type { Dice } from '~/e2e/roughday/Dice';
import {
  doubleBuffer,
  InstructionSetWriter,
  intBuffer,
  type Properties,
  type Reference,
  textBuffer,
} from '../instructionsets/InstructionSetWriter';
import { pickStep } from './stepKinds';

/** Where in a workflow a step stands. */
export interface Spot {
  depth: number;
  /** What a question there is about. */
  level: PlanningLevelType;
  /** It may ask for what belongs to planned work: forms, orders, products. */
  isPlanned: boolean;
  /** The activities that may follow. */
  followers: readonly number[];
  /** The driver can come by several times. What he adds to a form then joins what is there. */
  isRepeated?: boolean;
  /** Somebody else ends the work at its end, or leads on. */
  isEndFixed?: boolean;
}

/** An instruction set while the dice think it up. */
export class Draft {
  readonly set: InstructionSetWriter;
  /** Forms that the workflow asks for already: a second question would count the same ones anew. */
  readonly askedForms = new Set<string>();
  private questionCount = 0;

  constructor(
    readonly dice: Dice,
    version: number,
    /** For whoever has to find out what went wrong. */
    readonly story: string[],
  ) {
    this.set = new InstructionSetWriter(version);
  }

  isTrue(chancesOfFive: number): boolean {
    return this.dice.between(1, 5) <= chancesOfFive;
  }

  /** Each of them only sometimes. */
  some(properties: Record<string, () => unknown>, chancesOfFive = 2): Properties {
    const chosen = Object.entries(properties).filter(() => this.isTrue(chancesOfFive));
    return Object.fromEntries(chosen.map(([name, make]) => [name, make()])) as Properties;
  }

  readonly text = (text: string) => this.set.text(text, text, text, text);

  readonly int = () => intBuffer(this.dice.between(1, 3));
  readonly string = () => textBuffer(this.dice.between(1, 4));
  readonly number = () => (this.isTrue(3) ? this.int() : doubleBuffer(this.dice.between(1, 2)));
  readonly buffer = () => (this.isTrue(3) ? this.string() : this.number());

  ask(kind: InstructionType, { depth }: Spot, properties: Properties = {}): Reference {
    this.questionCount += 1;
    return this.add(kind, depth, this.text(`Question ${this.questionCount}`), properties);
  }

  /** A step that the app takes by itself. */
  do(kind: InstructionType, { depth }: Spot, properties: Properties = {}): Reference {
    return this.add(kind, depth, 0, properties);
  }

  private add(kind: InstructionType, depth: number, textId: number, properties: Properties): Reference {
    const entry = this.set.entry(kind, textId, properties);
    const name = textId ? `Question ${this.questionCount}` : 'silent';
    this.tell(depth + 1, `${name} (${entry.ID}) ${InstructionType[kind]} ${JSON.stringify(properties)}`);
    return entry;
  }

  tell(depth: number, text: string): void {
    this.story.push(`${'  '.repeat(depth)}${text}`);
  }

  steps(spot: Spot, name: string): Reference[] {
    this.tell(spot.depth, name);
    const count = this.dice.between(1, spot.depth === 0 ? 6 : 2);
    return Array.from({ length: count }, () => pickStep(this, spot)).flat();
  }

  /** What an option, a jump or a picked item leads into. */
  subPath(spot: Spot, name: string): Properties {
    return { ...this.set.path(...this.steps({ ...spot, depth: spot.depth + 1 }, name)) };
  }
}
