import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { CentredNotice } from './CentredNotice';

/** Nothing happened in the chosen period. */
export function ActivityEmptyState({ headerComponent }: { headerComponent: ReactNode }) {
  const t = useTranslate();
  return (
    <ScrollView contentContainerStyle={styles.content}>
      {headerComponent}
      <CentredNotice testID="emptyStateView" icon="watch-later" color="info">
        <Typography testID="emptyStateDescription">
          {t('activity2point0.history.noActivities', 'No activities')}
        </Typography>
      </CentredNotice>
    </ScrollView>
  );
}

const styles = StyleSheet.create({ content: { flexGrow: 1 } });
