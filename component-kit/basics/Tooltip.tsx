import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { ElementNames } from '../types/ElementNames';
import { elementNames } from '../utils/elementNames';

interface TooltipProps extends ElementNames {
  /** What a screen reader adds to the children. */
  title?: string;
  children?: ReactNode;
}

export function Tooltip({ title, children, ...names }: TooltipProps) {
  return (
    <View {...elementNames(names)} accessibilityHint={title}>
      {children}
    </View>
  );
}
