/*
 * Draws a panel that is a button as a whole, with the shared panel styles beneath the caller's
 * own.
 */
import { Pressable } from 'react-native';
import type { PanelProps } from '../types/PanelProps';
import { elementNames } from '../utils/elementNames';
import { panelStyles } from './panelStyles';

export interface TouchablePanelProps extends PanelProps {
  disabled?: boolean;
  onPress?: () => void;
}

/**
 * `pressed` is applied last, so the fading shows whatever opacity `style` sets. `onPress` receives
 * no event.
 */
export function TouchablePanel({
  hasShadow = true,
  style,
  disabled = false,
  onPress,
  children,
  ...names
}: TouchablePanelProps) {
  return (
    <Pressable
      {...elementNames(names)}
      role="button"
      disabled={disabled}
      onPress={() => onPress?.()}
      style={({ pressed }) => [
        hasShadow && panelStyles.shadow,
        panelStyles.background,
        style,
        pressed && { opacity: 0.6 },
      ]}
    >
      {children}
    </Pressable>
  );
}
