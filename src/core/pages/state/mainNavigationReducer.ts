import type { UnknownAction } from 'redux';
import { trackingConstants } from '@/core/constants/trackingConstants';
import { auth0ActionTypes } from '@/signin/state/authActions';
import type { HeaderBarOptions } from '../HeaderBarOptions';
import { type PageId, PageIds } from '../PageIds';
import { type PageName, PageNames } from '../PageNames';
import type { mainNavigationActions } from './mainNavigationActions';
import { mainNavigationActionTypes as types } from './mainNavigationActions';

export interface MainNavigationState {
  isHomePageVisible: boolean;
  /** The module of the bottom bar that is active. */
  activeModule: PageId;
  visiblePage: PageName;
  visiblePageId: PageId;
  keyBoardVisible: boolean;
  isTabBarVisible: boolean;
  /** The page on view belongs to another one: the header bar shows a back arrow. */
  isNestedPage: boolean;
  headerBarOptions: HeaderBarOptions;
  /** The page from which the questions were opened. */
  qpOpenedFrom?: PageName;
}

const { IS_HOME } = trackingConstants;
const activitiesPage = {
  activeModule: PageIds.DriverActivitiesModule,
  visiblePage: PageNames.DriverActivitiesModule,
  visiblePageId: PageIds.DriverActivitiesModule,
};

export const initialState: MainNavigationState = {
  isHomePageVisible: IS_HOME,
  ...(IS_HOME
    ? { activeModule: PageIds.Home, visiblePage: PageNames.Home, visiblePageId: PageIds.Home }
    : activitiesPage),
  keyBoardVisible: false,
  isTabBarVisible: true,
  isNestedPage: false,
  headerBarOptions: {},
};

type MainNavigationAction =
  | { type: typeof auth0ActionTypes.logout }
  | { [Creator in keyof typeof mainNavigationActions]: Created<Creator> }[keyof typeof mainNavigationActions];

type Created<Creator extends keyof typeof mainNavigationActions> = ReturnType<
  (typeof mainNavigationActions)[Creator]
> & { type: (typeof types)[Creator] };

export function mainNavigationReducer(
  state: MainNavigationState | undefined = initialState,
  unknownAction: UnknownAction,
): MainNavigationState {
  const action = unknownAction as MainNavigationAction;
  switch (action.type) {
    case auth0ActionTypes.logout:
      return { ...initialState, ...activitiesPage };
    case types.changeCurrentPage: {
      const { pageName: visiblePage, pageId: visiblePageId, isModuleSwitch } = action;
      const activeModule = isModuleSwitch ? visiblePageId : state.activeModule;
      return { ...state, visiblePage, visiblePageId, activeModule };
    }
    case types.keyBoardVisible:
      return { ...state, keyBoardVisible: action.payload, isTabBarVisible: !action.payload };
    case types.toggleTabBarVisible:
      return { ...state, isTabBarVisible: action.payload ?? !state.isTabBarVisible };
    case types.setIsNestedPage:
      return { ...state, isNestedPage: action.payload.value };
    case types.setHeaderBarOptions:
      return { ...state, headerBarOptions: action.payload };
    case types.setQPFromScreen:
      return { ...state, qpOpenedFrom: action.payload };
    default:
      return state;
  }
}
