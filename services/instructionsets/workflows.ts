import { ActionType } from 'questionpath';
import { loading, plannedWork } from './atTheCustomer';
import { InstructionSetWriter } from './InstructionSetWriter';
import { border, fuel } from './onTheRoad';
import { changeOfTrailer } from './shift';

export interface SampleWorkflow {
  id: string;
  versionId: number;
  questionPathId: number;
  xml: string;
}

type Build = (set: InstructionSetWriter) => number;
type Name = Parameters<InstructionSetWriter['text']>;

const drivingActionId = 1001;

const sources: [id: string, versionId: number, name: Name, build: Build, kind?: ActionType][] = [
  ['0d6f3a52-7c1e-4a52-9d0e-6b1f1a7c2e01', 21, ['Load', 'Laden', 'Beladen', 'Załadunek'], loading],
  [
    '0d6f3a52-7c1e-4a52-9d0e-6b1f1a7c2e02',
    22,
    ['Unload', 'Lossen', 'Entladen', 'Rozładunek'],
    (set) => plannedWork(set, false),
  ],
  ['0d6f3a52-7c1e-4a52-9d0e-6b1f1a7c2e03', 23, ['Customs', 'Douane', 'Zoll', 'Odprawa celna'], border],
  [
    '0d6f3a52-7c1e-4a52-9d0e-6b1f1a7c2e04',
    24,
    ['Refuel', 'Tanken', 'Betanken', 'Tankowanie'],
    (set) => fuel(set, drivingActionId),
  ],
  [
    '0d6f3a52-7c1e-4a52-9d0e-6b1f1a7c2e05',
    25,
    ['Change of trailer', 'Oplegger wisselen', 'Auflieger wechseln', 'Zmiana naczepy'],
    changeOfTrailer,
    ActionType.Registration,
  ],
];

/** What the trips of the second generation ask for: an instruction set for each workflow. */
export const workflows: readonly SampleWorkflow[] = sources.map(
  ([id, versionId, name, build, kind], index) => {
    const set = new InstructionSetWriter(versionId);
    const questionPathId = build(set);
    set.action({
      ActionID: 2001 + index,
      Instruction: kind ?? ActionType.Activity,
      TextID: set.text(...name),
      ID: questionPathId,
    });
    return { id, versionId, questionPathId, xml: set.toXml() };
  },
);
