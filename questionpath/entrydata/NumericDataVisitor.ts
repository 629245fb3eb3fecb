/*
 * Base for visitors that wait for a number, whole or broken.
 */
import type { DoubleNumericData } from './DoubleNumericData';
import type { EmptyData } from './EmptyData';
import type { IntNumericData } from './IntNumericData';
import { SingleKindVisitor } from './SingleKindVisitor';

export abstract class NumericDataVisitor extends SingleKindVisitor {
  abstract override visitIntNumericDataAsync(data: IntNumericData): Promise<void>;

  abstract override visitDoubleNumericDataAsync(data: DoubleNumericData): Promise<void>;

  /**
   * An empty answer arrives here as well, so a subclass must decide what a missing number means.
   */
  abstract override visitEmptyDataAsync(data: EmptyData): Promise<void>;
}
