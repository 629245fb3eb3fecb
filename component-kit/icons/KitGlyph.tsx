import type { ColorValue, StyleProp, ViewStyle } from 'react-native';
import { notBuilt } from '../utils/notBuilt';

export interface KitGlyphProps {
  /** A drawing of our own by its name ("SteeringWheelRegular"). */
  name?: string;
  /** The same drawings by their letter in `Icons`. */
  letter?: string;
  size?: number;
  color?: ColorValue;
  style?: StyleProp<ViewStyle>;
}

export const KitGlyph = notBuilt<KitGlyphProps>('KitGlyph');
