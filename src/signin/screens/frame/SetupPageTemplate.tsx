import { IconButton } from 'component-kit/basics/IconButton';
import { Typography } from 'component-kit/basics/Typography';
import { Icon } from 'component-kit/icons/Icon';
import { useTheme } from 'component-kit/themes/useTheme';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { RootState } from '@/core/store/storeTypes';
import { FramePage } from './FramePage';

export interface SetupPageTemplateProps {
  title: string;
  helperText: string;
  iconName?: string | false;
  iconOnPress?: () => void;
  children: ReactNode;
}

/** The frame of the pages between signing in and starting work. */
export function SetupPageTemplate({
  title,
  helperText,
  iconName = false,
  iconOnPress,
  children,
}: SetupPageTemplateProps) {
  const { palette } = useTheme().colors;
  const isTablet = useSelector(({ device }: RootState) => device.deviceType === 'tablet');
  const margin = isTablet ? 24 : 16;
  return (
    <FramePage>
      <View style={[styles.page, { backgroundColor: palette.background.paper }]}>
        <View style={[styles.titleRow, { marginHorizontal: margin, marginTop: margin }]}>
          {iconName && (
            <IconButton
              testID="setupPageIcon"
              onPress={iconOnPress}
              style={[styles.icon, { borderColor: palette.text.secondary }]}
            >
              <Icon fontSize={24}>{iconName}</Icon>
            </IconButton>
          )}
          <Typography variant="h5" style={styles.title}>
            {title}
          </Typography>
        </View>
        <Typography
          style={[styles.helperText, { color: palette.text.secondary, marginStart: iconName ? 74 : 16 }]}
        >
          {helperText}
        </Typography>
        {helperText ? (
          children
        ) : (
          <View style={[styles.content, !iconName && { marginHorizontal: margin }]}>{children}</View>
        )}
      </View>
    </FramePage>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  titleRow: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  icon: { borderWidth: 1 },
  title: { flexShrink: 1 },
  helperText: { marginEnd: 16 },
  content: { flex: 1, marginBottom: 24 },
});
