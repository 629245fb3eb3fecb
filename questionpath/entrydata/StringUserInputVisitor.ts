/*
 * Obliges a subclass to handle text answers and ignores every other kind.
 */
import { SingleKindVisitor } from './SingleKindVisitor';
import type { StringData } from './StringData';

export abstract class StringUserInputVisitor extends SingleKindVisitor {
  abstract override visitStringDataAsync(data: StringData): Promise<void>;
}
