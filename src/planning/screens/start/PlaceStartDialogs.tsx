import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { CircularProgress } from 'component-kit/indicators/CircularProgress';
import { BottomSheet } from 'component-kit/sheets/BottomSheet';
import { Action } from 'questionpath';
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { OdoMeterEntryDialog } from '@/activities/screens/OdoMeterEntryDialog';
import { fontFamilies } from '@/core/screens/fontFamilies';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import type { PlaceTreeItem } from '@/planning/data/PlanningTree';
import { onPressAction } from '@/planning/rules/planningButtonRules';
import { getReturnPage, planningQPHelper } from '@/planning/rules/planningQPHelper';
import { planningActions } from '@/planning/state/planningActions';
import { questionPathActions } from '@/questionpath/questionPathActions';
import { actionName } from '@/questionpath/serverText';
import { ActivityDialog } from './ActivityDialog';

/**
 * The questions between "Start Activity" and the workflow: which activity, whether to start it, and the mileage. Stands
 * above all pages of the planning.
 */
export function PlaceStartDialogs() {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const place = useSelector(findSelectedPlace);
  const action = useSelector(({ planning: { currentActivity } }: RootState) =>
    currentActivity instanceof Action ? currentActivity : undefined,
  );
  const offered = useSelector(({ planning }: RootState) => planning.relatedActivityList);
  const plannedName = useSelector(
    ({ planning }: RootState) => planning.activityNames[place?.PlannedActionId ?? 0],
  );
  const isSheetOpen = useSelector(({ planning }: RootState) => planning.relatedActivitiesBSVisible);
  const isDialogOpen = useSelector(({ planning }: RootState) => planning.planningQPDialogVisible);
  const isMileageAsked = useSelector(({ questionPath }: RootState) => questionPath.showOdometer);
  const isStarting = useSelector(({ planning }: RootState) => planning.loader);
  const mileagePopup = useSelector(({ config }: RootState) => config.questionPath.mileagePopup);

  // The office has withdrawn the place while the driver was being asked.
  const isAskedInVain = !place && (isSheetOpen || isDialogOpen || isMileageAsked);
  useEffect(() => {
    if (isAskedInVain) cancel(dispatch);
  }, [dispatch, isAskedInVain]);
  if (!place) return null;

  const isPlaceOfTrips = place.ParentId !== undefined;
  const fromScreen = getReturnPage(place);
  const start = (mileage?: number) =>
    action &&
    void planningQPHelper.onPressQPAction(dispatch, place, action, isPlaceOfTrips, mileage, fromScreen);
  const accept = () => {
    dispatch(planningActions.setPlanningQPDialogVisible(false));
    if (!onPressAction(mileagePopup, dispatch)) start();
  };
  const startWithMileage = (mileage: number) => {
    dispatch(questionPathActions.startQp(mileage, true));
    start(mileage);
    dispatch(questionPathActions.setOdometer(false));
  };
  return (
    <>
      <BottomSheet
        rounded
        open={isSheetOpen && offered.length > 0}
        title={t('planningPage.workflow.bottomSheetTitle', 'Start a new activity')}
        titleStyle={styles.sheetTitle}
        menuItemList={offered.map((one, index) => ({
          title: actionName(one) ?? '',
          disabled: !planningQPHelper.alternativeActionsValidation(place.StatusQp, offered, index),
          onPress: () =>
            void planningQPHelper.onPressAlternativeAction(
              dispatch,
              offered,
              place,
              one.id,
              isPlaceOfTrips,
              undefined,
              fromScreen,
            ),
        }))}
        onClose={() => cancel(dispatch)}
      />
      <ActivityDialog
        open={isDialogOpen}
        activityName={actionName(action)}
        onAccept={accept}
        onClose={() => cancel(dispatch)}
      />
      <OdoMeterEntryDialog
        visible={isMileageAsked}
        isPlanning
        action={`${plannedName ?? ''} - ${place.Displaytext ?? ''}`}
        containerStyle={styles.mileage}
        onConfirm={startWithMileage}
        onCancel={() => cancel(dispatch)}
      />
      {isStarting && <CircularProgress blockUI />}
    </>
  );
}

function cancel(dispatch: AppDispatch): void {
  dispatch(questionPathActions.setOdometer(false));
  planningQPHelper.onCloseAction(dispatch);
}

function findSelectedPlace({
  planning: { selectedPlanItem, planningData },
}: RootState): PlaceTreeItem | undefined {
  const { PlanningId: id, ParentId } = selectedPlanItem;
  const places =
    ParentId === undefined
      ? planningData?.places
      : planningData?.trips?.find(({ PlanningId }) => PlanningId === ParentId)?.Places;
  return places?.find(({ PlanningId }) => PlanningId === id);
}

const styles = StyleSheet.create({
  // In regular type, the title would look like an activity that cannot be chosen.
  sheetTitle: { fontFamily: fontFamilies.noto_bold },
  mileage: { margin: 16 },
});
