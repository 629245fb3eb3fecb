import { Icon } from 'component-kit/icons/Icon';
import { useTheme } from 'component-kit/themes/useTheme';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

interface CentredNoticeProps {
  testID: string;
  icon: string;
  color: 'info' | 'error';
  children: ReactNode;
}

/** Stands in the middle of a page that has nothing else to show. */
export function CentredNotice({ testID, icon, color, children }: CentredNoticeProps) {
  const theme = useTheme();
  const { iconStyle, colors, iconColor } = theme.EmptyState;
  return (
    <View testID={testID} style={styles.notice}>
      <View style={[iconStyle, colors(theme, color)]}>
        <Icon size={48} color={iconColor(theme, color)}>
          {icon}
        </Icon>
      </View>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  notice: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', padding: 24, gap: 16 },
});
