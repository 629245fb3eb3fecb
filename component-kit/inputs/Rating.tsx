/*
 * Draws a row of star buttons and keeps no state: a press reports the new rating, and the stars
 * change once the caller passes it back as `value`.
 */
import { View } from 'react-native';
import { IconButton } from '../basics/IconButton';
import { Icon } from '../icons/Icon';
import { useTheme } from '../themes/useTheme';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';

export interface RatingProps extends ElementNames {
  /** The number of full stars. */
  value?: number;
  count?: number;
  /**
   * Gets 1 to `count`, never 0. With a `value` of 3 the indexes 0 to 2 are full, and pressing the
   * fourth star reports 4.
   */
  onChange?: (value: number) => void;
}

export function Rating({ value = 0, count = 5, onChange, ...names }: RatingProps) {
  const { warning } = useTheme().colors.tokens.icon;
  return (
    <View {...elementNames(names)} style={{ flexDirection: 'row', gap: 8 }}>
      {Array.from({ length: count }, (_, index) => (
        <IconButton key={index} testID={`star${index + 1}`} onPress={() => onChange?.(index + 1)}>
          <Icon color={warning}>{index < value ? 'star' : 'star-border'}</Icon>
        </IconButton>
      ))}
    </View>
  );
}
