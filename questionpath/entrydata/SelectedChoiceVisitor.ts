/*
 * Base for visitors that wait for a selected choice and must handle it.
 */
import type { SelectedChoice } from './SelectedChoice';
import { SingleKindVisitor } from './SingleKindVisitor';

export abstract class SelectedChoiceVisitor extends SingleKindVisitor {
  abstract override visitSelectedChoiceAsync(data: SelectedChoice): Promise<void>;
}
