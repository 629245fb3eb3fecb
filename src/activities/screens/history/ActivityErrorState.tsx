import { Button } from 'component-kit/basics/Button';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { StyleSheet, View } from 'react-native';
import { useIsTablet } from '../useIsTablet';
import { CentredNotice } from './CentredNotice';

interface ActivityErrorStateProps {
  onClearAll: () => void;
  onReload: () => void;
}

/** The history could not be loaded. */
export function ActivityErrorState({ onClearAll, onReload }: ActivityErrorStateProps) {
  const t = useTranslate();
  const isTablet = useIsTablet();
  return (
    <CentredNotice testID="errorStateView" icon="info" color="error">
      <View style={[styles.texts, isTablet && styles.row]}>
        <Typography testID="errorStateDescription1">
          {t('activity2point0.loadError.activityLoadError1', 'An error occurred while loading. ')}
        </Typography>
        <Typography testID="errorStateDescription2">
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
  texts: { alignItems: 'center' },
  row: { flexDirection: 'row' },
  buttons: { flexWrap: 'wrap', justifyContent: 'center', gap: 16 },
});
