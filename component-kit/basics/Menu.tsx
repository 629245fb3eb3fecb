import { useEffect, useRef } from 'react';
import { ScrollView, View } from 'react-native';
import { useTheme } from '../themes/useTheme';
import type { MenuProps } from '../types/MenuProps';
import { elementNames } from '../utils/elementNames';

export function Menu({ open = false, onOpen, onClose, containerStyle, children, ...names }: MenuProps) {
  const theme = useTheme();
  const wasOpen = useRef(false);
  useEffect(() => {
    if (open === wasOpen.current) return;
    wasOpen.current = open;
    if (open) onOpen?.();
    else onClose?.();
  }, [open, onOpen, onClose]);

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
