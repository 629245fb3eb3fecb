import { Button } from 'component-kit/basics/Button';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import type { ActionType } from 'questionpath';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import type { RootState } from '../../core/store/RootState';
import { getActionTypeName } from '../state/getActionTypeName';

export interface QPActionBarProps {
  actionType?: ActionType;
  confirmDisabled?: boolean;
  confirmButtonText?: string;
  containerStyle?: StyleProp<ViewStyle>;
  onCancel?: () => void;
  onConfirm: () => void;
  onOverviewPressed?: () => void;
  visibleButtons?: { overview?: boolean; cancel?: boolean; confirm?: boolean };
}

// Placeholder: without the buttons of special pallets.
export function QPActionBar({
  actionType,
  confirmDisabled = false,
  confirmButtonText,
  containerStyle,
  onCancel,
  onConfirm,
  onOverviewPressed,
  visibleButtons = { overview: true, cancel: true, confirm: true },
}: QPActionBarProps) {
  const t = useTranslate();
  const hasQuestion = useSelector(({ questionPath }: RootState) =>
    Boolean(questionPath[getActionTypeName(actionType)].currentQuestion),
  );
  const next = hasQuestion
    ? t('questionPath.actionBar.next', 'Next')
    : t('questionPath.actionBar.confirm', 'Confirm');
  return (
    <View style={[styles.bar, containerStyle]}>
      <View style={styles.start}>
        {visibleButtons.overview && (
          <Button variant="text" width="auto" testID="overviewActionButton" onPress={onOverviewPressed}>
            {t('questionPath.actionBar.overview', 'Overview')}
          </Button>
        )}
      </View>
      {visibleButtons.cancel && (
        <Button variant="outlined" width="auto" testID="cancelActionButton" onPress={onCancel}>
          {t('questionPath.question.cancel', 'Cancel')}
        </Button>
      )}
      {visibleButtons.confirm && (
        <Button
          width="auto"
          testID="confirmActionButton"
          disabled={confirmDisabled}
          onPress={onConfirm}
          endIcon={<Icon>keyboard-arrow-right</Icon>}
        >
          {confirmButtonText ?? next}
        </Button>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', gap: 8, padding: 16 },
  start: { flexGrow: 1, alignItems: 'flex-start' },
});
