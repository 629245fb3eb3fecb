/*
 * Base for visitors that wait for a hidden text; a subclass must implement that visit.
 */
import type { HiddenStringData } from './HiddenStringData';
import { SingleKindVisitor } from './SingleKindVisitor';

export abstract class HiddenStringDataVisitor extends SingleKindVisitor {
  abstract override visitHiddenStringDataAsync(data: HiddenStringData): Promise<void>;
}
