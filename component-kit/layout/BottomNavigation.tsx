import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { useTheme } from '../themes/useTheme';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';

export interface BottomNavigationProps extends ElementNames {
  placement?: 'bottom' | 'left';
  containerStyle?: StyleProp<ViewStyle>;
  /** `BottomNavigationAction` elements with the same placement. */
  children?: ReactNode;
}

/** The main tab bar: at the bottom on phones, at the side on tablets. */
export function BottomNavigation({
  placement = 'bottom',
  containerStyle,
  children,
  ...names
}: BottomNavigationProps) {
  const theme = useTheme();
  return (
    <View
      {...elementNames(names)}
      role="tablist"
      style={[theme.BottomNavigation.containerStyle[placement](theme), containerStyle]}
    >
      {children}
    </View>
  );
}
