import { useIsFocused } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

/** Stands around a page that stays open behind others. In a browser it could be seen and tabbed into there. */
export function HiddenUnlessFocused({ children }: { children: ReactNode }) {
  return <View style={[styles.page, !useIsFocused() && styles.hidden]}>{children}</View>;
}

const styles = StyleSheet.create({ page: { flex: 1 }, hidden: { display: 'none' } });
