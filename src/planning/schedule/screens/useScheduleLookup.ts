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

/** With the page to go back to when something is gone: the nearest one whose item is still there. */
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

/** Finds what a page shows, and takes the driver back when the office has removed it. */
export function useScheduleLookup() {
  const returnTo = useReturnTo();
  return {
    runChecksForUpdates(...asked: Parameters<typeof lookUp>): LookupResult {
      const { returnPage, ...found } = lookUp(...asked);
      // Pages look up while they are drawn, when none may open.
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

/** The way back to a page beneath. A driver who is in another module or in a workflow stays there. */
export function useReturnTo(): (page: PageName) => void {
  const navigation = useNavigation<PageNavigation>();
  return useCallback(
    (page) => {
      const { routes, key } = navigation.getState();
      // Covered pages find their item gone too, and one of them may have gone further back already.
      if (!routes.slice(0, -1).some(({ name }) => name === page)) return;
      navigation.dispatch({ ...StackActions.popTo(page), target: key });
    },
    [navigation],
  );
}
