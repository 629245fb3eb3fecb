import { useNavigation } from '@react-navigation/native';
import type { Translate } from 'component-kit/i18n/TranslateContext';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Alert } from 'component-kit/layout/Alert';
import { StyleSheet } from 'react-native';
import { shallowEqual, useDispatch, useSelector } from 'react-redux';
import { resumeActivity } from '@/activities/resumeActivity';
import { driverIdOf } from '@/core/bff/driverIdOf';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import type { PlaceTreeItem } from '@/planning/data/PlanningTree';
import type { PlanningState } from '@/planning/state/PlanningState';
import { planningActions } from '@/planning/state/planningActions';
import { planningNavigationHandlers } from '../planningNavigationHandlers';
import { isPlace, isTrip, type ShownItem } from '../planningPageUtilities';
import type { PlanningNavigation } from '../planningRoutes';
import {
  AlertBoxTypes,
  constructPlanPropsForHelper,
  getHelperForPlanningListBlock,
  getHelperForPlanningPage,
  getHelperWithoutPlaces,
  type HelperAlertContext,
  placesLevelHelper,
  tripNavigateHelper,
  tripStopHelper,
} from './planningHelperTextRules';

enum AlertActionTypes {
  GO_TO_TRIP = 1,
  GO_TO_WORKFLOW = 2,
  DONT_SHOW_AGAIN = 3,
}

/** Only alerts that can be switched off for good can be closed. */
const actionOfScenario: Readonly<Record<AlertBoxTypes, AlertActionTypes | undefined>> = {
  [AlertBoxTypes.TRIP_NAVIGATE]: AlertActionTypes.GO_TO_TRIP,
  [AlertBoxTypes.TRIP_STOP]: AlertActionTypes.DONT_SHOW_AGAIN,
  [AlertBoxTypes.TRIP_START]: AlertActionTypes.DONT_SHOW_AGAIN,
  [AlertBoxTypes.SECURE_ORDERING]: AlertActionTypes.DONT_SHOW_AGAIN,
  [AlertBoxTypes.WORKFLOW_COMPLETE]: AlertActionTypes.DONT_SHOW_AGAIN,
  [AlertBoxTypes.WORKFLOW_NAVIGATE]: AlertActionTypes.GO_TO_WORKFLOW,
  [AlertBoxTypes.STOP_DRIVING_TO_START]: undefined,
};

type Flags = PlanningState['disableAlertFor'];

const isAlertClosed = (scenario: AlertBoxTypes, flags: Flags) => Boolean(flags.close[scenario]);

const isDontShowAgainEnabled = (scenario: AlertBoxTypes, flags: Flags, driverId = '') =>
  Boolean(flags[driverId]?.[scenario]);

const getDriverId = ({ auth }: RootState) => driverIdOf(auth.user)?.toString();

export const renderHelperTextForPlanningPage = () => (
  <PlanningHelperAlert choose={getHelperForPlanningPage} />
);

export const renderHelperTextWithoutPlaces = () => <PlanningHelperAlert choose={getHelperWithoutPlaces} />;

export const renderHelperTextForPlanningListBlock = (places: readonly PlaceTreeItem[]) => (
  <PlanningHelperAlert
    choose={(context) => getHelperForPlanningListBlock(places[0]?.ParentId, places, context)}
  />
);

/** The hint in the header of an item. A job has no buttons, and so no hint. */
export function renderHelperTextForPlacesOfTripBlock(item: ShownItem) {
  if (!isTrip(item) && !isPlace(item)) return null;
  const choose = (context: HelperAlertContext) =>
    isTrip(item)
      ? (tripNavigateHelper(item.PlanningId, context) ??
        tripStopHelper(item.PlanningId, item.Places, context))
      : placesLevelHelper(item, context);
  return <PlanningHelperAlert choose={choose} />;
}

/**
 * Tells the driver why he cannot go on just now. Shows nothing if `choose` finds no reason, or the driver has switched
 * off the alert.
 */
function PlanningHelperAlert({
  choose,
}: {
  choose: (context: HelperAlertContext) => AlertBoxTypes | undefined;
}) {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const navigation = useNavigation<PlanningNavigation>();
  const context = useSelector(constructPlanPropsForHelper, shallowEqual);
  const scenario = choose(context);
  const isOff = useSelector((state: RootState) => {
    const flags = state.planning.disableAlertFor;
    return (
      scenario !== undefined &&
      (isAlertClosed(scenario, flags) || isDontShowAgainEnabled(scenario, flags, getDriverId(state)))
    );
  });
  return scenario && !isOff ? renderHelper(scenario, context, dispatch, navigation, t) : null;
}

function renderHelper(
  scenario: AlertBoxTypes,
  context: HelperAlertContext,
  dispatch: AppDispatch,
  navigation: PlanningNavigation,
  t: Translate,
) {
  const { content, actionText, closeButton } = getHelperParameters(scenario, context, t);
  return (
    <Alert
      key={scenario}
      testID="planningHelperAlert"
      type="info"
      message={content}
      action={actionText}
      onAction={getActionHandlerFor(scenario, dispatch, navigation)}
      closeAlert={false}
      close={closeButton}
      onClose={getCloseHandlerFor(scenario, dispatch)}
      containerStyle={styles.alert}
    />
  );
}

function getHelperParameters(scenario: AlertBoxTypes, context: HelperAlertContext, t: Translate) {
  const action = actionOfScenario[scenario];
  return {
    content: getMessage(scenario, context, t),
    actionText: action && getActionTextFor(action, t),
    closeButton: action === AlertActionTypes.DONT_SHOW_AGAIN,
  };
}

function getMessage(scenario: AlertBoxTypes, context: HelperAlertContext, t: Translate): string {
  const workflowFirst = 'Workflow "{{workflowName}}" must be completed before you can start a new activity.';
  switch (scenario) {
    case AlertBoxTypes.TRIP_NAVIGATE:
      return t(
        'planningPage.helperAlert.message.gotoTrip',
        'Trip "{{tripName}}" must be stopped before you can start this trip.',
        {
          tripName: context.tripId.tripName ?? '',
        },
      );
    case AlertBoxTypes.TRIP_STOP:
      return t(
        'planningPage.helperAlert.message.stopTrip',
        'Trip can only be stopped when all places are done.',
      );
    case AlertBoxTypes.TRIP_START:
      return t(
        'planningPage.helperAlert.message.startTrip',
        'Trip needs to be started before you can start activities.',
      );
    case AlertBoxTypes.SECURE_ORDERING:
      return t(
        'planningPage.helperAlert.message.securePlanning',
        'These places must be completed in a specific order.',
      );
    case AlertBoxTypes.WORKFLOW_COMPLETE:
      return t('planningPage.helperAlert.message.completeWorkflowFirst', workflowFirst, {
        workflowName: context.currentWorkflowName,
      });
    case AlertBoxTypes.WORKFLOW_NAVIGATE:
      return t('planningPage.helperAlert.message.gotoWorkflow', workflowFirst, {
        workflowName: context.runningWorkflowName,
      });
    case AlertBoxTypes.STOP_DRIVING_TO_START:
      return t(
        'planningPage.helperAlert.message.stopDriving',
        "You can't start a new activity while you are driving.",
      );
  }
}

function getActionTextFor(action: AlertActionTypes, t: Translate): string {
  switch (action) {
    case AlertActionTypes.GO_TO_TRIP:
      return t('planningPage.helperAlert.action.gotoTrip', 'Go to trip');
    case AlertActionTypes.GO_TO_WORKFLOW:
      return t('planningPage.helperAlert.action.gotoWorkflow', 'Go to workflow');
    case AlertActionTypes.DONT_SHOW_AGAIN:
      return t('planningPage.helperAlert.action.dontShowAgain', "Don't show again");
  }
}

const getActionHandlerFor =
  (scenario: AlertBoxTypes, dispatch: AppDispatch, navigation: PlanningNavigation) => () =>
    dispatch((_, getState) => {
      const { planningData, tripId } = getState().planning;
      switch (actionOfScenario[scenario]) {
        case AlertActionTypes.GO_TO_TRIP: {
          const trips = planningData?.trips ?? [];
          const trip = trips.find(({ PlanningId }) => PlanningId === tripId.inProgress);
          if (trip)
            planningNavigationHandlers.onPressTripItemAction(dispatch, navigation, trip, trips.indexOf(trip));
          break;
        }
        case AlertActionTypes.GO_TO_WORKFLOW:
          void dispatch(resumeActivity);
          break;
        case AlertActionTypes.DONT_SHOW_AGAIN:
          dispatch(planningActions.setDisableAlertFor(String(scenario), getDriverId(getState())));
          break;
      }
    });

const getCloseHandlerFor = (scenario: AlertBoxTypes, dispatch: AppDispatch) => () =>
  dispatch(planningActions.setDisableAlertFor(String(scenario)));

const styles = StyleSheet.create({ alert: { marginHorizontal: 10, marginVertical: 8 } });
