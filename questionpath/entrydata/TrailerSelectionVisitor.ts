/*
 * Obliges a subclass to handle the choice of a trailer; other kinds pass.
 */
import { SingleKindVisitor } from './SingleKindVisitor';
import type { TrailerSelection } from './TrailerSelection';

export abstract class TrailerSelectionVisitor extends SingleKindVisitor {
  abstract override visitTrailerSelectionAsync(data: TrailerSelection): Promise<void>;
}
