import { StackActions, useNavigation } from '@react-navigation/native';
import { useCallback } from 'react';
import { useSelector } from 'react-redux';
import { type PageName, PageNames } from '@/core/pages/PageNames';
import type { PageNavigation } from '@/core/pages/pageRegistry';
import type { RootState } from '@/core/store/storeTypes';
import type {
  ScheduleAction,
  ScheduleLeg,
  ScheduleLoadCarrier,
  ScheduleMission,
  ScheduleOrder,
} from '../data/scheduleRecords';

export interface LookupResult {
  mission: ScheduleMission | null;
  action: ScheduleAction | null;
  order: ScheduleOrder | null;
  loadCarrier: ScheduleLoadCarrier | null;
  findMissionIndex: number;
  findActionIndex: number;
}

const nothing: LookupResult = {
  mission: null,
  action: null,
  order: null,
  loadCarrier: null,
  findMissionIndex: 0,
  findActionIndex: 0,
};

/**
 * Finds the items of a page. If one of them is gone, also gives the page to return to: the nearest one whose item is
 * left.
 */
function lookUp(
  leg: ScheduleLeg,
  missionId: string,
  actionId: string,
  orderId?: string,
  loadCarrierId?: string,
): LookupResult & { returnPage?: PageName } {
  const findMissionIndex = leg.missions?.findIndex(({ id }) => id === missionId) ?? -1;
  const mission = leg.missions?.[findMissionIndex];
  if (!mission) return { ...nothing, returnPage: PageNames.LegDetailPage };
  const findActionIndex = mission.actions?.findIndex(({ id }) => id === actionId) ?? -1;
  const action = mission.actions?.[findActionIndex];
  if (!action) return { ...nothing, mission, findMissionIndex, returnPage: PageNames.LegDetailPage };

  const found = { ...nothing, mission, action, findMissionIndex, findActionIndex };
  if (!orderId) return found;
  const order = action.orders?.find(({ id }) => id === orderId);
  if (!order) return { ...found, returnPage: PageNames.ActionDetailPage };
  if (!loadCarrierId) return { ...found, order };
  const loadCarrier = order.loadCarriers?.find(({ id }) => id === loadCarrierId);
  return loadCarrier
    ? { ...found, order, loadCarrier }
    : { ...found, order, returnPage: PageNames.ActivityOrderDetailPage };
}

/** Finds the items of a page, and takes the driver back if the office has removed one. */
export function useScheduleLookup() {
  const returnTo = useReturnTo();
  return {
    runChecksForUpdates(...asked: Parameters<typeof lookUp>): LookupResult {
      const { returnPage, ...found } = lookUp(...asked);
      // This runs while the page is drawn, when no other page may be opened.
      if (returnPage) queueMicrotask(() => returnTo(returnPage));
      return found;
    },
  };
}

/** The chosen action in the open leg. */
export function useChosenAction(orderId?: string, loadCarrierId?: string): LookupResult {
  const leg = useSelector(({ schedule }: RootState) => schedule.overviewLeg);
  const { missionId, actionId } = useSelector(
    ({ schedule }: RootState) => schedule.actionOverviewPageDetails,
  );
  const { runChecksForUpdates } = useScheduleLookup();
  return leg && missionId && actionId
    ? runChecksForUpdates(leg, missionId, actionId, orderId, loadCarrierId)
    : nothing;
}

/** Returns to a page beneath this one. A driver who is in another module or in a workflow stays there. */
export function useReturnTo(): (page: PageName) => void {
  const navigation = useNavigation<PageNavigation>();
  return useCallback(
    (page) => {
      const { routes, key } = navigation.getState();
      // Pages beneath miss their items too, and one of them may already have gone further back.
      if (!routes.slice(0, -1).some(({ name }) => name === page)) return;
      navigation.dispatch({ ...StackActions.popTo(page), target: key });
    },
    [navigation],
  );
}
