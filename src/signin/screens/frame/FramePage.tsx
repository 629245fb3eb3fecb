import { useTheme } from 'component-kit/themes/useTheme';
import type { ReactNode } from 'react';
import { useSelector } from 'react-redux';
import { SafeAreaContainer } from '@/core/screens/SafeAreaContainer';
import type { RootState } from '@/core/store/storeTypes';

/** The whole screen of a framed page. On a tablet the status bar has the colour of the dark band below it. */
export function FramePage({ children }: { children: ReactNode }) {
  const { palette } = useTheme().colors;
  const isTablet = useSelector(({ device }: RootState) => device.deviceType === 'tablet');
  if (!isTablet) return <SafeAreaContainer>{children}</SafeAreaContainer>;
  return (
    <SafeAreaContainer barStyle="light-content" statusBarBackground={palette.primary.dark}>
      {children}
    </SafeAreaContainer>
  );
}
