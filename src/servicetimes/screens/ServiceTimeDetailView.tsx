import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { AnimatedBottomSheet } from 'component-kit/sheets/AnimatedBottomSheet';
import { useTheme } from 'component-kit/themes/useTheme';
import { Timer } from 'component-kit/timers/Timer';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { DisabledTabIndexByName } from '@/core/configuration/state/serviceTimesTabEnums';
import { appConstants, deviceTypes } from '@/core/constants/appConstants';
import { usePageFocus } from '@/core/pages/usePageFocus';
import { ModalPopupDialog } from '@/core/screens/ModalPopupDialog';
import type { RootState } from '@/core/store/storeTypes';
import serviceTimesActions from '../state/serviceTimesActions';
import { ringOf } from './CircularProgressBlock';
import { getDashboardStatus, useTabNames } from './serviceTimeTabs';

interface ServiceTimeDetailViewProps {
  deviceType?: string;
  detailedView: boolean;
}

/** The time left of one limit, and the legal rule: a dialog on a tablet, a sheet on a phone. */
export function ServiceTimeDetailView({ deviceType, detailedView }: ServiceTimeDetailViewProps) {
  const t = useTranslate();
  const isFocused = usePageFocus();
  const card = useSelector(({ serviceTimesData }: RootState) => {
    const { selectedIdForDetailedView: id, drivingTimes, restingTimes } = serviceTimesData;
    return id && (drivingTimes?.[id] ?? restingTimes?.[id]);
  });
  const close = useClose();
  // This view covers the whole screen, and would also cover the page with which the app starts.
  if (!card || !isFocused) return null;

  const title = t(card.titleKey, card.title);
  const remainingTitle = t('serviceTimes.detail.remain', 'Remaining Time');
  const goalTitle = t('serviceTimes.detail.max', 'Maximum');
  const rule = t(card.descriptionKey, card.description);

  if (deviceType !== deviceTypes.tablet) {
    return (
      <AnimatedBottomSheet
        testID="serviceTimeDetail"
        open
        variant="BSWithCircularProgress"
        title={title}
        selectedObject={{
          ...ringOf(card),
          subTitle1: remainingTitle,
          subText1: card.remaining,
          subTitle2: goalTitle,
          subText2: card.fixedText,
          detailedTitle: t('serviceTimes.drivingHours', 'Driving hours'),
          detailedDescription: rule,
        }}
        isFocused
        onClose={close}
      />
    );
  }
  return (
    <ModalPopupDialog
      isVisible={detailedView}
      dialogTitle={title}
      actionText={t('serviceTimes.okButton', 'OK')}
      onAction={close}
      onClose={close}
      containerStyle={styles.dialog}
    >
      <ScrollView testID="serviceTimeDetail" contentContainerStyle={styles.content}>
        <View style={styles.top}>
          <View style={styles.amounts}>
            <Entry title={remainingTitle} text={card.remaining} />
            <Entry title={goalTitle} text={card.fixedText} />
          </View>
          <Timer {...ringOf(card)} isFocused />
        </View>
        <Divider variant="dashed" />
        <Entry title={t('serviceTimes.detail.drivingHrs', 'Driving Hours')} text={rule} />
      </ScrollView>
    </ModalPopupDialog>
  );
}

/** Closes the details, and opens the tab whose card was pressed. */
function useClose(): () => void {
  const dispatch = useDispatch();
  const names = useTabNames();
  const id = useSelector(({ serviceTimesData }: RootState) => serviceTimesData.selectedIdForDetailedView);
  const block = useSelector(({ serviceTimesData }: RootState) => serviceTimesData.detailedViewOpenedFrom);
  const hasDashboard = useSelector(({ config }: RootState) =>
    getDashboardStatus(config.serviceTimes.dashboard),
  );

  const tabOfBlock = () => {
    const { dashboard, driving, resting } = appConstants.serviceTimeTabs;
    if (block === names.driving) return hasDashboard ? driving : DisabledTabIndexByName.Driving;
    if (!hasDashboard) return DisabledTabIndexByName.Resting;
    return block === names.dashboard ? dashboard : resting;
  };
  return () => {
    dispatch(serviceTimesActions.setDetailedView({ flag: false, id, block }));
    dispatch(serviceTimesActions.updateSelectedTab(tabOfBlock()));
  };
}

function Entry({ title, text }: { title: string; text: string }) {
  const { secondary } = useTheme().colors.tokens.text;
  return (
    <View style={styles.entry}>
      <Typography variant="body2" style={{ color: secondary }}>
        {title}
      </Typography>
      <Typography variant="body1">{text}</Typography>
    </View>
  );
}

const styles = StyleSheet.create({
  dialog: { width: '70%', maxWidth: '70%', minHeight: '35%' },
  content: { padding: 16, gap: 16 },
  top: { flexDirection: 'row', alignItems: 'center' },
  entry: { alignItems: 'flex-start' },
  amounts: { flex: 1, gap: 16 },
});
