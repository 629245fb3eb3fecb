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
import { Scribe } from './Scribe';
import { pickStep } from './stepKinds';

/** The place of a step in a workflow. */
export interface Spot {
  depth: number;
  /** The planning level of the questions here. */
  level: PlanningLevelType;
  /** Whether questions may need planned work: forms, orders or products. */
  isPlanned: boolean;
  /** The activities that may follow. */
  followers: readonly number[];
  /** Whether the driver can pass the step several times. All his answers to a form are then kept in it. */
  isRepeated?: boolean;
  /** Whether the end of the workflow is fixed, so that no step may end the work or name a next action. */
  isEndFixed?: boolean;
}

/** An instruction set that is being generated. */
export class Draft {
  readonly set: InstructionSetWriter;
  /** Forms that the workflow asks for already. A second question would count the same answers again. */
  readonly askedForms = new Set<string>();
  private questionCount = 0;
  private readonly scribe: Scribe;
  /** Sub-paths without forms, by their spot. Companies use them in several places. */
  private readonly sharedPaths = new Map<string, Reference>();

  constructor(
    readonly dice: Dice,
    version: number,
    /** The generated steps, for the message of a failed test. */
    readonly story: string[],
  ) {
    this.set = new InstructionSetWriter(version, dice.pick([1, 1, 1013]));
    this.scribe = new Scribe(dice);
  }

  isTrue(chancesOfFive: number): boolean {
    return this.dice.between(1, 5) <= chancesOfFive;
  }

  /** A random selection of the properties. */
  some(properties: Record<string, () => unknown>, chancesOfFive = 2): Properties {
    const chosen = Object.entries(properties).filter(() => this.isTrue(chancesOfFive));
    return Object.fromEntries(chosen.map(([name, make]) => [name, make()])) as Properties;
  }

  readonly text = (text: string) => this.set.text(...this.scribe.write(text));
  /** A text by which the office knows what the driver has chosen. */
  readonly name = (text: string) => this.set.text(...this.scribe.translate(text));

  readonly int = () => intBuffer(this.dice.between(1, 3));
  readonly string = () => textBuffer(this.dice.between(1, 4));
  readonly number = () => (this.isTrue(3) ? this.int() : doubleBuffer(this.dice.between(1, 2)));
  readonly buffer = () => (this.isTrue(3) ? this.string() : this.number());

  ask(kind: InstructionType, { depth }: Spot, properties: Properties = {}): Reference {
    this.questionCount += 1;
    const textId = this.dice.between(0, 19) ? this.text(`Question ${this.questionCount}`) : 0;
    return this.add(kind, depth, textId, properties);
  }

  /** A step that the app does itself. */
  do(kind: InstructionType, { depth }: Spot, properties: Properties = {}): Reference {
    return this.add(kind, depth, 0, properties);
  }

  private add(kind: InstructionType, depth: number, textId: number, properties: Properties): Reference {
    const entry = this.set.entry(kind, textId, properties);
    const name = textId ? `Question ${this.questionCount}` : 'without text';
    this.tell(
      depth + 1,
      `${name} (${entry.ID}) ${InstructionType[kind] ?? 'unknown'} ${JSON.stringify(properties)}`,
    );
    return entry;
  }

  tell(depth: number, text: string): void {
    this.story.push(`${'  '.repeat(depth)}${text}`);
  }

  steps(spot: Spot, name: string): Reference[] {
    this.tell(spot.depth, name);
    const count = spot.depth === 0 ? this.dice.between(1, 6) : this.dice.between(0, 2);
    return Array.from({ length: count }, () => pickStep(this, spot)).flat();
  }

  /** The sub-path behind an option, a jump or a picked item. */
  subPath(spot: Spot, name: string): Properties {
    const key = JSON.stringify(spot);
    const known = this.sharedPaths.get(key);
    if (known && this.isTrue(2)) {
      this.tell(spot.depth + 1, `${name} as in path ${known.ID}`);
      return { ...known };
    }
    const { size: formCount } = this.askedForms;
    const path = this.set.path(...this.steps({ ...spot, depth: spot.depth + 1 }, name));
    this.tell(spot.depth + 1, `is path ${path.ID}`);
    if (formCount === this.askedForms.size) this.sharedPaths.set(key, path);
    return { ...path };
  }
}
