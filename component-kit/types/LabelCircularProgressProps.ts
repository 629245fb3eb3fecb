/*
 * Types a progress value, with a choice of two colours.
 */
import type { ElementNames } from './ElementNames';

export interface LabelCircularProgressProps extends ElementNames {
  /** 0 to 100. */
  value?: number;
  color?: 'default' | 'primary';
}
