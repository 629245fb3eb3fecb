import { Button } from 'component-kit/basics/Button';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useTheme } from 'component-kit/themes/useTheme';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useDispatch } from 'react-redux';
import { NoticeIcon } from '@/core/screens/LoadErrorState';
import { ecoReportingActions } from '../state/ecoReportingActions';

interface EcoEmptyStateProps {
  iconName: string;
  iconType: 'fluent' | 'customFluent';
  title: string;
  subTitle: string;
}

export function EcoEmptyState({ iconName, iconType, title, subTitle }: EcoEmptyStateProps) {
  const { text } = useTheme().colors.tokens;
  return (
    <ScrollView testID="ecoEmptyState" tabIndex={0} contentContainerStyle={[styles.notice, styles.fill]}>
      <NoticeIcon color="info" name={iconName} type={iconType} />
      <Typography variant="body1" style={styles.text}>
        {title}
      </Typography>
      <Typography variant="body2" style={[styles.text, { color: text.secondary }]}>
        {subTitle}
      </Typography>
    </ScrollView>
  );
}

/** Stands above the list after a failure. When the driver closes it, the list is requested again. */
export function EcoErrorState() {
  const t = useTranslate();
  const dispatch = useDispatch();
  return (
    <View testID="ecoErrorState" style={styles.notice}>
      <NoticeIcon color="error" name="error-outline" />
      <Typography variant="body1" style={styles.text}>
        {t('selectVehicle.errorTitle', 'An error occured while loading.\n Please try again')}
      </Typography>
      <View>
        <Button
          testID="ecoReloadButton"
          width="auto"
          onPress={() => dispatch(ecoReportingActions.setErrorMessage(false))}
        >
          {t('ecoReporting.error.reload', 'Reload')}
        </Button>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  notice: { alignItems: 'center', justifyContent: 'center', gap: 8, padding: 16 },
  fill: { flexGrow: 1 },
  text: { textAlign: 'center' },
});
