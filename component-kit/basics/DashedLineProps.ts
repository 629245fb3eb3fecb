import type { ColorValue } from 'react-native';

/** A line of dashes as wide as its box. */
export interface DashedLineProps {
  color: ColorValue;
  thickness: number;
  /** How long the dashes are drawn, ends not included. */
  dash: number;
  gap: number;
  hasRoundEnds: boolean;
}
