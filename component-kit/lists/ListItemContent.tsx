/*
 * Wraps its children in a view that fills the free space of a row, with names and style passed
 * through.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';

export interface ListItemContentProps extends ElementNames {
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** The column of a row that takes the space beside a `ListItemChevron`. */
export function ListItemContent({ style, children, ...names }: ListItemContentProps) {
  return (
    <View {...elementNames(names)} style={[styles.column, style]}>
      {children}
    </View>
  );
}

/**
 * `flex: 1` pushes what follows to the end of the row, and `justifyContent` centres the children
 * vertically.
 */
const styles = StyleSheet.create({ column: { flex: 1, justifyContent: 'center' } });
