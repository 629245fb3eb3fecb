/*
 * Shows its children in a scrollable box while `open` is true and renders nothing otherwise. An
 * effect compares `open` with the value it last saw and reports only a difference.
 */
import { type ReactNode, useEffect, useRef } from 'react';
import { ScrollView, type StyleProp, View, type ViewStyle } from 'react-native';
import { useTheme } from '../themes/useTheme';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';

/** A part of the page, which the caller positions. Does not block the rest of it. */
interface MenuProps extends ElementNames {
  open?: boolean;
  onOpen?: () => void;
  onClose?: () => void;
  containerStyle?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

export function Menu({ open = false, onOpen, onClose, containerStyle, children, ...names }: MenuProps) {
  const theme = useTheme();
  // Starts as false: a menu mounted closed reports nothing, and one mounted open calls `onOpen`.
  const wasOpen = useRef(false);
  useEffect(() => {
    // The effect also runs when just a callback is new. Without this check, inline callbacks would
    // be called after every render of the caller.
    if (open === wasOpen.current) return;
    wasOpen.current = open;
    if (open) onOpen?.();
    else onClose?.();
  }, [open, onOpen, onClose]);

  // Has to stay below the hooks, which React needs in the same order on each render.
  if (!open) return null;
  const { menuContainer, scrollViewContainer } = theme.Menu;
  return (
    <View {...elementNames(names)} style={[menuContainer(theme), { zIndex: 10 }, containerStyle]}>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={scrollViewContainer}>
        {children}
      </ScrollView>
    </View>
  );
}
