import type { InstructionType } from 'questionpath';
import type { Properties, Reference } from '../instructionsets/InstructionSetWriter';
import type { Draft, Spot } from './Draft';

export interface StepKind {
  kind: InstructionType;
  /** How often companies use this kind. */
  weight: number;
  isPossible?(spot: Spot): boolean;
  /** The step, and before it all steps that it depends on. */
  write(draft: Draft, spot: Spot): Reference[];
}

/** A step that does not depend on others. */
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

/** A step that the driver has to answer. */
export const question = step('ask');
/** A step that the app does itself. */
export const silent = step('do');

export const isFlat = ({ depth }: Spot) => depth < 2;
