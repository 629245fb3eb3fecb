import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { AnimatedBottomSheet } from 'component-kit/layout/AnimatedBottomSheet';
import { type ActivityFilterProps, useFilterSelection } from './useFilterSelection';

export function ActivityFilterBottomSheet(props: ActivityFilterProps) {
  const t = useTranslate();
  const { choices, selected, select, done, reset, close } = useFilterSelection(props);
  return (
    <AnimatedBottomSheet
      variant="PatternBottomSheet"
      open
      initialHeight="55%"
      maxHeight="55%"
      title={t('activity2point0.history.selectTimePeriod', 'Select time period')}
      menuItemList={choices}
      checkedRadio={selected}
      setRadio={(index) => select(Number(index))}
      clearAllText={t('activity2point0.action.reset', 'Reset')}
      onClearAll={reset}
      onDone={done}
      onClose={close}
    />
  );
}
