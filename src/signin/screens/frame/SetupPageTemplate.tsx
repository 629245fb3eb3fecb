import { IconButton } from 'component-kit/basics/IconButton';
import { Typography } from 'component-kit/basics/Typography';
import { Icon } from 'component-kit/icons/Icon';
import { useTheme } from 'component-kit/themes/useTheme';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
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
  return (
    <FramePage>
      <View style={[styles.page, { backgroundColor: palette.background.paper }]}>
        <View style={styles.titleRow}>
          {iconName && (
            <IconButton
              testID="setupPageIcon"
              onPress={iconOnPress}
              style={[styles.icon, { borderColor: palette.text.secondary }]}
            >
              <Icon fontSize={24}>{iconName}</Icon>
            </IconButton>
          )}
          <View style={styles.texts}>
            <Typography variant="h5">{title}</Typography>
            {helperText !== '' && (
              <Typography style={{ color: palette.text.secondary }}>{helperText}</Typography>
            )}
          </View>
        </View>
        {children}
      </View>
    </FramePage>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  titleRow: { flexDirection: 'row', gap: 16, marginHorizontal: 16, marginTop: 16 },
  icon: { borderWidth: 1 },
  texts: { flex: 1 },
});
