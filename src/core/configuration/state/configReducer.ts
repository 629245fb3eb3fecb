/*
 * Computes the next configuration state from the current one and an action. A handled action
 * copies the objects on the way to the changed field and shares the rest, so a comparison by
 * reference shows which part changed. Partial configurations go through `applyObjectPatch`
 * instead, and an action without a case returns the same state object. The payload types are
 * mostly derived from the action creators, which are imported as types only, so that import adds
 * no dependency at run time.
 */
import { applyObjectPatch } from 'component-kit/utils/applyObjectPatch';
import type { UnknownAction } from 'redux';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { auth0ActionTypes } from '@/signin/state/authActions';
import { defaultVeldorFeaturesConfig } from '../features/defaultVeldorFeaturesConfig';
import type { ConfigState } from './ConfigState';
import type { configActions } from './configActions';
import { defaultConfig } from './defaultConfig';

/**
 * The strings do not always follow the keys: `setPartialConfig` is 'ADD_CONFIG' and
 * `setActiveVeldorModules` is 'SET_ACTIVE_V2_MODULES'. `as const` keeps the literal types, without
 * which the switch could not narrow the payloads.
 */
export const configActionTypes = {
  setMapProvider: 'SET_MAP_PROVIDER',
  updateLoadingState: 'UPDATE_LOADING_STATE',
  setTimezone: 'SET_TIMEZONE',
  setEnvironment: 'SET_ENVIRONMENT',
  setCurrentRegion: 'SET_CURRENT_REGION',
  setUserDraggingMap: 'SET_USER_DRAGGING_MAP',
  setMapColorMode: 'SET_MAP_COLOR_MODE',
  setMapType: 'SET_MAP_TYPE',
  setPartialConfig: 'ADD_CONFIG',
  setSocialLogin: 'SET_SOCIAL_LOGIN',
  changeDashboardValue: 'CHANGE_DASHBOARD_VALUE',
  setServiceTimesAvailability: 'SERVICE_TIMES_AVAILABILITY',
  setDashboardValue: 'SET_DASHBOARD_VALUE',
  enableEcoReporting: 'ENABLE_ECO_REPORTING',
  setActiveVeldorModules: 'SET_ACTIVE_V2_MODULES',
  veldorFeaturesConfig: 'SET_VELDOR_FEATURES_CONFIG',
} as const;

/**
 * Takes the payload type from what a creator returns. If the result has no `payload`, as with a
 * thunk, the type is `never`.
 */
type Payload<Creator extends keyof typeof configActions> =
  ReturnType<(typeof configActions)[Creator]> extends { payload: infer Value } ? Value : never;

/**
 * A union told apart by `type`, so each case of the reducer sees just its own payload. A new
 * action needs a member here as well as a case there.
 */
type ConfigAction =
  | { type: typeof auth0ActionTypes.logout }
  | { type: typeof configActionTypes.setMapProvider; payload: { provider: number } }
  | { type: typeof configActionTypes.setTimezone; payload: { timezone: string | undefined } }
  | { type: typeof configActionTypes.setEnvironment; payload: Payload<'setEnvironment'> }
  | { type: typeof configActionTypes.setCurrentRegion; payload: Payload<'setCurrentRegion'> }
  | { type: typeof configActionTypes.setUserDraggingMap; payload: Payload<'setUserDraggingMap'> }
  | { type: typeof configActionTypes.setMapColorMode; payload: Payload<'setMapColorMode'> }
  | { type: typeof configActionTypes.setMapType; payload: Payload<'setMapType'> }
  | { type: typeof configActionTypes.setPartialConfig; payload: Payload<'setPartialConfig'> }
  | { type: typeof configActionTypes.setSocialLogin; payload: Payload<'setSocialLogin'> }
  | { type: typeof configActionTypes.changeDashboardValue; payload: Payload<'changeDashboardValue'> }
  | {
      type: typeof configActionTypes.setServiceTimesAvailability;
      payload: Payload<'setServiceTimesAvailability'>;
    }
  | { type: typeof configActionTypes.setDashboardValue; payload: Payload<'updateDashboardValue'> }
  | { type: typeof configActionTypes.enableEcoReporting; payload: Payload<'enableEcoReporting'> }
  | { type: typeof configActionTypes.setActiveVeldorModules; payload: Payload<'setActiveVeldorModules'> }
  | { type: typeof configActionTypes.veldorFeaturesConfig; payload: Payload<'updateVeldorFeatureConfig'> };

/**
 * The nested objects are shared with `defaultConfig`, not copied, so changing the state in place
 * would change the defaults as well.
 */
export const configStartState: ConfigState = {
  ...defaultConfig,
  isSocialLogin: false,
  activeVeldorModules: [],
  veldorFeaturesConfig: defaultVeldorFeaturesConfig,
};

/**
 * Redux passes undefined as the state when the store is created; the default parameter turns that
 * into the start state.
 */
export function configReducer(
  state: ConfigState | undefined = configStartState,
  unknownAction: UnknownAction,
): ConfigState {
  // The cast checks nothing at run time. Actions of other reducers arrive here as well and end in
  // the default case.
  const action = unknownAction as ConfigAction;
  switch (action.type) {
    // The last vehicle's settings stay until those of the next one arrive.
    case auth0ActionTypes.logout:
      return { ...state, activeVeldorModules: [], veldorFeaturesConfig: defaultVeldorFeaturesConfig };
    case configActionTypes.setMapProvider:
      logger.info(LogFeatures.CONFIG, 'ConfigReducer | setMapProvider: ', action.payload.provider);
      return { ...state, map: { ...state.map, provider: action.payload.provider } };
    case configActionTypes.setTimezone:
      return { ...state, user: { ...state.user, timezone: action.payload.timezone } };
    case configActionTypes.setEnvironment:
      return { ...state, environment: action.payload.environment };
    case configActionTypes.setCurrentRegion:
      return { ...state, map: { ...state.map, currentRegion: action.payload.region } };
    case configActionTypes.setUserDraggingMap:
      return { ...state, map: { ...state.map, isUserDraggingMap: action.payload.isUserDraggingMap } };
    case configActionTypes.setMapColorMode:
      return { ...state, map: { ...state.map, colorMode: action.payload.colorMode } };
    case configActionTypes.setMapType:
      return { ...state, map: { ...state.map, mapType: action.payload.mapType } };
    case configActionTypes.setSocialLogin:
      return { ...state, isSocialLogin: action.payload.isSocialLogin };
    case configActionTypes.setPartialConfig:
      // Fields that the patch does not name keep their value, a list is replaced as a whole, and a
      // field given as undefined loses its value.
      return applyObjectPatch<ConfigState>(state, action.payload) as ConfigState;
    case configActionTypes.changeDashboardValue: {
      const { key, value } = action.payload;
      // The computed key also takes a card that the defaults lack: 'nightWork' is added beside the
      // existing cards.
      const dashboard = { ...state.serviceTimes.dashboard, [key]: value };
      return { ...state, serviceTimes: { ...state.serviceTimes, dashboard } };
    }
    case configActionTypes.setServiceTimesAvailability:
      return { ...state, atWork: { ...state.atWork, serviceTimes: action.payload } };
    case configActionTypes.setDashboardValue:
      // Replaces the whole branch, so a card added by `changeDashboardValue` is gone unless the
      // payload carries it.
      return { ...state, serviceTimes: action.payload.serviceTimes };
    case configActionTypes.enableEcoReporting:
      return { ...state, features: { ...state.features, ecoReporting: action.payload } };
    case configActionTypes.setActiveVeldorModules:
      return { ...state, activeVeldorModules: action.payload };
    case configActionTypes.veldorFeaturesConfig:
      // There is no merge with the previous features: the payload has to be complete.
      return { ...state, veldorFeaturesConfig: action.payload };
    default:
      // Returning the same object tells Redux that nothing changed; a copy would make subscribers
      // see a new state.
      return state;
  }
}
