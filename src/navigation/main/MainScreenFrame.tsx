import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { appColors } from '@/core/screens/appColors';
import { useIsTablet } from '@/core/store/selectors';
import type { RootState } from '@/core/store/storeTypes';
import { isSignOutProfileEnabled } from '@/signin/signout/isSignOutProfileEnabled';

export interface MainScreenFrameProps {
  header?: ReactNode;
  /** The `MainBar`. */
  bar?: ReactNode;
  /** The `MainTabs`. */
  children: ReactNode;
}

/** Header, pages and bar of a main screen. A touch on the background closes the profile card. */
export function MainScreenFrame({ header, bar, children }: MainScreenFrameProps) {
  const isTablet = useIsTablet();
  const colorMode = useSelector(({ device }: RootState) => device.colorMode);
  return (
    <View
      testID="mainScreen"
      style={[styles.fill, { backgroundColor: appColors[colorMode].titleBar_background }]}
      // Called only for touches that no control inside has taken.
      onStartShouldSetResponder={() => {
        isSignOutProfileEnabled();
        return false;
      }}
    >
      {header}
      <View style={[styles.fill, isTablet && styles.barAtSide]}>
        <View style={styles.fill}>{children}</View>
        {bar}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  barAtSide: { flexDirection: 'row-reverse' },
});
