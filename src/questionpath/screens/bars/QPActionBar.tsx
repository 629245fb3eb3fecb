import { Button } from 'component-kit/basics/Button';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { isRightToLeft } from 'component-kit/layout/isRightToLeft';
import { useTheme } from 'component-kit/themes/useTheme';
import type { ActionType } from 'questionpath';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import type { RootState } from '@/core/store/storeTypes';
import { selectQuestionKey } from '@/questionpath/state/getQuestionKey';
import { getActionTypeName } from '@/questionpath/state/QuestionPathState';
import { SpecialPalletActions } from './SpecialPalletActions';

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

const allButtons = { overview: true, cancel: true, confirm: true };

/** The way on, at the bottom of a workflow's page. */
export function QPActionBar({ containerStyle, ...props }: QPActionBarProps) {
  const isSpecialPallet = useSelector(({ questionPath }: RootState) => questionPath.specialPalletVisible);
  return (
    <View style={[styles.bar, containerStyle]}>
      {isSpecialPallet ? <SpecialPalletActions /> : <Buttons {...props} />}
    </View>
  );
}

function Buttons({
  actionType,
  confirmDisabled = false,
  confirmButtonText,
  onCancel,
  onConfirm,
  onOverviewPressed,
  visibleButtons = allButtons,
}: Omit<QPActionBarProps, 'containerStyle'>) {
  const t = useTranslate();
  const hasQuestion = useSelector(({ questionPath }: RootState) =>
    Boolean(questionPath[getActionTypeName(actionType)].currentQuestion),
  );
  const questionKey = useSelector((state: RootState) => selectQuestionKey(state, actionType));
  const { text } = useTheme().colors.tokens;
  const wayOn = hasQuestion
    ? t('questionPath.actionBar.next', 'Next')
    : t('questionPath.actionBar.confirm', 'Confirm');
  return (
    <>
      {visibleButtons.overview && (
        <View style={styles.start}>
          <Button {...look} variant="text" testID="overviewActionButton" onPress={onOverviewPressed}>
            {t('questionPath.actionBar.overview', 'Overview')}
          </Button>
        </View>
      )}
      {visibleButtons.cancel && (
        <Button {...look} variant="outlined" testID="cancelActionButton" onPress={onCancel}>
          {t('questionPath.question.cancel', 'Cancel')}
        </Button>
      )}
      {visibleButtons.confirm && (
        <Button
          // Each step has a button of its own, so that a double tap does not take two steps.
          key={`${questionKey} ${confirmButtonText}`}
          {...look}
          testID="confirmActionButton"
          disabled={confirmDisabled}
          onPress={onConfirm}
          endIcon={
            <Icon color={confirmDisabled ? text.disabled : text.contrast}>
              {isRightToLeft() ? 'keyboard-arrow-left' : 'keyboard-arrow-right'}
            </Icon>
          }
        >
          {confirmButtonText ?? wayOn}
        </Button>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  label: { fontSize: 16, lineHeight: 24 },
  bar: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 8,
    padding: 16,
  },
  start: { flexGrow: 1, alignItems: 'flex-start' },
});

/** High enough for a glove, with labels that leave three of them room beside each other. */
const look = { size: 'large', width: 'auto', titleStyle: styles.label } as const;
