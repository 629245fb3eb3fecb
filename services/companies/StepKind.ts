import type { InstructionType } from 'questionpath';
import type { Properties, Reference } from '../instructionsets/InstructionSetWriter';
import type { Draft, Spot } from './Draft';

export interface StepKind {
  kind: InstructionType;
  /** How often companies ask for it. */
  weight: number;
  isPossible?(spot: Spot): boolean;
  /** With what has to stand before it. */
  write(draft: Draft, spot: Spot): Reference[];
}

/** A step that needs nothing before it. */
const step =
  (how: 'ask' | 'do') =>
  (
    kind: InstructionType,
    weight: number,
    describe: (draft: Draft, spot: Spot) => Properties,
    isPossible?: StepKind['isPossible'],
  ): StepKind => ({
    kind,
    weight,
    isPossible,
    write: (draft, spot) => [draft[how](kind, spot, describe(draft, spot))],
  });

/** The driver has to answer it. */
export const question = step('ask');
/** The app takes it by itself. */
export const silent = step('do');

export const isFlat = ({ depth }: Spot) => depth < 2;
