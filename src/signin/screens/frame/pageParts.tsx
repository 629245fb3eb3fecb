import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { useTheme } from 'component-kit/themes/useTheme';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

/** The title of a page without a frame, above a line across the page. */
export function PageTitle({ children }: { children: string }) {
  const { main } = useTheme().colors.palette.primary;
  return (
    <>
      <Typography variant="h5" style={[styles.title, { color: main }]}>
        {children}
      </Typography>
      <Divider />
    </>
  );
}

/**
 * The buttons that lead on from a page. `above`: what the driver has to do first, such as a box to tick, which must
 * never be out of view.
 */
export function BottomBar({ above, children }: { above?: ReactNode; children: ReactNode }) {
  return (
    <>
      <Divider />
      {above}
      <View style={styles.bar}>{children}</View>
    </>
  );
}

const styles = StyleSheet.create({
  title: { margin: 16 },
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
