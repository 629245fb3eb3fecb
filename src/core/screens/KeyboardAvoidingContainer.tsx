import type { ReactNode } from 'react';
import { KeyboardAvoidingView, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { deviceTypes } from '@/core/constants/appConstants';
import { PageIds } from '@/core/pages/PageIds';
import type { RootState } from '@/core/store/storeTypes';
import { platformKind } from '@/platform/device/platformKind';
import { startMetrics } from './startMetrics';

export interface KeyboardAvoidingContainerProps {
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

const tabBarHeight = 56;

/** Fills its parent and keeps what is in it above the keyboard of iOS. Android makes the room by itself. */
export function KeyboardAvoidingContainer({ style, children }: KeyboardAvoidingContainerProps) {
  const offset = useSelector(keyboardOffset);
  return (
    <KeyboardAvoidingView
      behavior={platformKind() === 'ios' ? 'padding' : undefined}
      keyboardVerticalOffset={offset}
      style={[styles.fill, style]}
    >
      {children}
    </KeyboardAvoidingView>
  );
}

/** How much of the screen the bars around the page take. */
function keyboardOffset({ device, mainNavigation: { visiblePageId }, questionPath }: RootState): number {
  const { top: statusBar, bottom } = startMetrics.insets;
  if (questionPath.qpDetails.visible) return 30;
  if (visiblePageId === PageIds.Conversations) return 75 + statusBar + bottom;
  if (device.deviceType !== deviceTypes.tablet) return tabBarHeight + statusBar + 20;
  return visiblePageId === PageIds.Messaging ? 65 : 0;
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
