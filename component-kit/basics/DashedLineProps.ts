import type { ColorValue } from 'react-native';

/** A line of dashes as wide as its box. */
export interface DashedLineProps {
  color: ColorValue;
  thickness: number;
  /** The length of a dash without its ends. */
  dash: number;
  gap: number;
  hasRoundEnds: boolean;
}
