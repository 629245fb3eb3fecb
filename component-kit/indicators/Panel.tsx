import { View } from 'react-native';
import type { PanelProps } from '../types/PanelProps';
import { elementNames } from '../utils/elementNames';
import { panelStyles } from './panelStyles';

export function Panel({ hasShadow = true, style, children, ...names }: PanelProps) {
  return (
    <View {...elementNames(names)} style={[hasShadow && panelStyles.shadow, panelStyles.background, style]}>
      {children}
    </View>
  );
}
