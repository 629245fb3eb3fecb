import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { AnimatedBottomSheet } from 'component-kit/sheets/AnimatedBottomSheet';
import { useSelector } from 'react-redux';
import { deviceTypes } from '@/core/constants/appConstants';
import type { RootState } from '@/core/store/storeTypes';
import { ActivityFilterSideSheet } from './ActivityFilterSideSheet';
import { type ActivityFilterProps, useFilterSelection } from './useFilterSelection';

/** Lets the driver choose the period of the history. */
export function ActivityFilterSheet(props: ActivityFilterProps) {
  const isPhone = useSelector(({ device }: RootState) => device.deviceType === deviceTypes.phone);
  return isPhone ? <ActivityFilterBottomSheet {...props} /> : <ActivityFilterSideSheet {...props} />;
}

function ActivityFilterBottomSheet(props: ActivityFilterProps) {
  const t = useTranslate();
  const isSmall = useSelector(({ device }: RootState) => device.size === 'small');
  const { choices, selected, select, done, reset, close } = useFilterSelection(props);
  return (
    <AnimatedBottomSheet
      variant="PatternBottomSheet"
      open
      initialHeight="55%"
      // On a small phone a lower sheet would hide the last choice, and nothing would hint at it.
      maxHeight={isSmall ? '85%' : '55%'}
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
