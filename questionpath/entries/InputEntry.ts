import type { BufferReference } from '../buffers/BufferReference';
import { PlanningLevelType } from '../enumerations/instructionSetFormat';
import { Entry } from './Entry';

/** A question whose answer can be proposed from a buffer and kept in one. */
export abstract class InputEntry extends Entry {
  storage?: BufferReference;
  displayFromStorage?: BufferReference;
  autoSelect = false;
  canBeEmpty = false;
  showOnTrip = false;
  showOnPlace = false;
  showOnJob = false;
  showOnProduct = false;
  planningLevel: PlanningLevelType = PlanningLevelType.Undefined;
}
