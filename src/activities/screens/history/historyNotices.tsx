import { Button } from 'component-kit/basics/Button';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { useTheme } from 'component-kit/themes/useTheme';
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useIsTablet } from '@/core/store/selectors';

interface CentredNoticeProps {
  testID: string;
  icon: string;
  color: 'info' | 'error';
  children: ReactNode;
}

/** A notice in the middle of a page that has nothing else to show. */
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

interface ActivityEmptyStateProps {
  headerComponent: ReactNode;
  /** Whether the backend has answered. Until then the page does not say that there are no activities. */
  isAnswered: boolean;
}

/** The page for a period without known activities. */
export function ActivityEmptyState({ headerComponent, isAnswered }: ActivityEmptyStateProps) {
  const t = useTranslate();
  return (
    <ScrollView contentContainerStyle={styles.content}>
      {headerComponent}
      {isAnswered && (
        <CentredNotice testID="emptyStateView" icon="watch-later" color="info">
          <Typography testID="emptyStateDescription">
            {t('activity2point0.history.noActivities', 'No activities')}
          </Typography>
        </CentredNotice>
      )}
    </ScrollView>
  );
}

interface ActivityErrorStateProps {
  onClearAll: () => void;
  onReload: () => void;
}

/** The page for a history that could not be loaded. */
export function ActivityErrorState({ onClearAll, onReload }: ActivityErrorStateProps) {
  const t = useTranslate();
  const isTablet = useIsTablet();
  return (
    <CentredNotice testID="errorStateView" icon="info" color="error">
      <View style={[styles.texts, isTablet && styles.row]}>
        <Typography testID="errorStateDescription1" style={styles.text}>
          {t('activity2point0.loadError.activityLoadError1', 'An error occurred while loading. ')}
        </Typography>
        <Typography testID="errorStateDescription2" style={styles.text}>
          {t('activity2point0.loadError.activityLoadError2', 'Please try again')}
        </Typography>
      </View>
      <View style={[styles.row, styles.buttons]}>
        <Button testID="clearAllFiltersTestID" variant="outlined" width="auto" onPress={onClearAll}>
          {t('activity2point0.action.clearAllButton', 'Clear all')}
        </Button>
        <Button testID="saveFiltersTestID" width="auto" onPress={onReload}>
          {t('activity2point0.reloadButton', 'Reload')}
        </Button>
      </View>
    </CentredNotice>
  );
}

const styles = StyleSheet.create({
  notice: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', padding: 24, gap: 16 },
  content: { flexGrow: 1 },
  texts: { alignItems: 'center' },
  text: { textAlign: 'center' },
  row: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center' },
  buttons: { gap: 16 },
});
