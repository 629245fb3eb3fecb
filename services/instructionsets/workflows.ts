/*
 * Turns a table of workflows into finished instruction sets as soon as the module is loaded. Each
 * row holds the ids, the name in four languages and the function that builds the questions.
 * `writeWorkflow` runs that function on a new writer for each row, so the sets don't share one,
 * and keeps the resulting XML.
 */
import { ActionType } from 'questionpath';
import { delivery, loading, plannedWork } from './atTheCustomer';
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

export const workflowIds = {
  load: '0d6f3a52-7c1e-4a52-9d0e-6b1f1a7c2e01',
  unload: '0d6f3a52-7c1e-4a52-9d0e-6b1f1a7c2e02',
  customs: '0d6f3a52-7c1e-4a52-9d0e-6b1f1a7c2e03',
  refuel: '0d6f3a52-7c1e-4a52-9d0e-6b1f1a7c2e04',
  changeOfTrailer: '0d6f3a52-7c1e-4a52-9d0e-6b1f1a7c2e05',
  delivery: '0d6f3a52-7c1e-4a52-9d0e-6b1f1a7c2e06',
};

/**
 * Without a `kind` the action becomes an `Activity`; only the change of trailer sets another one.
 */
type Source = [id: string, versionId: number, name: Name, build: Build, kind?: ActionType];

/**
 * The position of a row decides its action id: 2001 for `load`, up to 2006 for `delivery`. A row
 * inserted in between shifts the ids of those after it.
 */
const sources: Source[] = [
  [workflowIds.load, 21, ['Load', 'Laden', 'Beladen', 'Załadunek'], loading],
  [workflowIds.unload, 22, ['Unload', 'Lossen', 'Entladen', 'Rozładunek'], (set) => plannedWork(set, false)],
  [workflowIds.customs, 23, ['Customs', 'Douane', 'Zoll', 'Odprawa celna'], border],
  [
    workflowIds.refuel,
    24,
    ['Refuel', 'Tanken', 'Betanken', 'Tankowanie'],
    (set) => fuel(set, drivingActionId),
  ],
  [
    workflowIds.changeOfTrailer,
    25,
    ['Change of trailer', 'Oplegger wisselen', 'Auflieger wechseln', 'Zmiana naczepy'],
    changeOfTrailer,
    ActionType.Registration,
  ],
  [workflowIds.delivery, 26, ['Delivery', 'Levering', 'Lieferung', 'Dostawa'], delivery],
];

/** The instruction set of one workflow. */
export function writeWorkflow([id, versionId, name, build, kind]: Source, ActionID: number): SampleWorkflow {
  const set = new InstructionSetWriter(versionId);
  const questionPathId = build(set);
  const TextID = set.text(...name);
  set.action({ ActionID, Instruction: kind ?? ActionType.Activity, TextID, ID: questionPathId });
  // The XML is taken last, after the questions, the name and the action have been added.
  return { id, versionId, questionPathId, xml: set.toXml() };
}

/** The workflows of the trips on the fleet platform, each with its own instruction set. */
export const workflows: readonly SampleWorkflow[] = sources.map((source, index) =>
  writeWorkflow(source, 2001 + index),
);
