import type { BufferReference } from '../buffers/BufferReference';
import { ChoiceDetailBase } from './ChoiceDetailBase';

/** An option whose text can come from a string buffer. */
export class VariableChoiceDetail extends ChoiceDetailBase {
  displayFromStorageString?: BufferReference;
  showIfBufferEmpty?: boolean;
}
