import { Divider } from 'component-kit/basics/Divider';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

/** Holds the buttons that lead on from a page. */
export function BottomBar({ children }: { children: ReactNode }) {
  return (
    <>
      <Divider />
      <View style={styles.bar}>{children}</View>
    </>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 8,
    minHeight: 52,
    paddingHorizontal: 16,
    paddingVertical: 8,
  },
});
