import { applyObjectPatch } from 'component-kit/utils/applyObjectPatch';
import type { UnknownAction } from 'redux';
import { LogFeatures } from '../../logging/LogFeatures';
import { logger } from '../../logging/logger';
import { auth0ActionTypes } from '../../signin/state/auth0ActionTypes';
import { defaultVeldorFeaturesConfig } from '../features/defaultVeldorFeaturesConfig';
import type { ConfigState } from './ConfigState';
import type { configActions } from './configActions';
import { configActionTypes as types } from './configActionTypes';
import { defaultConfig } from './defaultConfig';

type Payload<Creator extends keyof typeof configActions> =
  ReturnType<(typeof configActions)[Creator]> extends { payload: infer Value } ? Value : never;

type ConfigAction =
  | { type: typeof auth0ActionTypes.logout }
  | { type: typeof types.setMapProvider; payload: { provider: number } }
  | { type: typeof types.setTimezone; payload: { timezone: string | undefined } }
  | { type: typeof types.setEnvironment; payload: Payload<'setEnvironment'> }
  | { type: typeof types.setCurrentRegion; payload: Payload<'setCurrentRegion'> }
  | { type: typeof types.setUserDraggingMap; payload: Payload<'setUserDraggingMap'> }
  | { type: typeof types.setMapColorMode; payload: Payload<'setMapColorMode'> }
  | { type: typeof types.setMapType; payload: Payload<'setMapType'> }
  | { type: typeof types.setPartialConfig; payload: Payload<'setPartialConfig'> }
  | { type: typeof types.setSocialLogin; payload: Payload<'setSocialLogin'> }
  | { type: typeof types.changeDashboardValue; payload: Payload<'changeDashboardValue'> }
  | { type: typeof types.setServiceTimesAvailability; payload: Payload<'setServiceTimesAvailability'> }
  | { type: typeof types.setDashboardValue; payload: Payload<'updateDashboardValue'> }
  | { type: typeof types.enableEcoReporting; payload: Payload<'enableEcoReporting'> }
  | { type: typeof types.setActiveVeldorModules; payload: Payload<'setActiveVeldorModules'> }
  | { type: typeof types.veldorFeaturesConfig; payload: Payload<'updateVeldorFeatureConfig'> };

export const configStartState: ConfigState = {
  ...defaultConfig,
  isSocialLogin: false,
  activeVeldorModules: [],
  veldorFeaturesConfig: defaultVeldorFeaturesConfig,
};

export function configReducer(
  state: ConfigState | undefined = configStartState,
  unknownAction: UnknownAction,
): ConfigState {
  const action = unknownAction as ConfigAction;
  switch (action.type) {
    // What the last vehicle set stays until the next settings arrive.
    case auth0ActionTypes.logout:
      return { ...state, activeVeldorModules: [], veldorFeaturesConfig: defaultVeldorFeaturesConfig };
    case types.setMapProvider:
      logger.info(LogFeatures.CONFIG, 'ConfigReducer | setMapProvider: ', action.payload.provider);
      return { ...state, map: { ...state.map, provider: action.payload.provider } };
    case types.setTimezone:
      return { ...state, user: { ...state.user, timezone: action.payload.timezone } };
    case types.setEnvironment:
      return { ...state, environment: action.payload.environment };
    case types.setCurrentRegion:
      return { ...state, map: { ...state.map, currentRegion: action.payload.region } };
    case types.setUserDraggingMap:
      return { ...state, map: { ...state.map, isUserDraggingMap: action.payload.isUserDraggingMap } };
    case types.setMapColorMode:
      return { ...state, map: { ...state.map, colorMode: action.payload.colorMode } };
    case types.setMapType:
      return { ...state, map: { ...state.map, mapType: action.payload.mapType } };
    case types.setSocialLogin:
      return { ...state, isSocialLogin: action.payload.isSocialLogin };
    case types.setPartialConfig:
      return applyObjectPatch<ConfigState>(state, action.payload) as ConfigState;
    case types.changeDashboardValue: {
      const { key, value } = action.payload;
      const dashboard = { ...state.serviceTimes.dashboard, [key]: value };
      return { ...state, serviceTimes: { ...state.serviceTimes, dashboard } };
    }
    case types.setServiceTimesAvailability:
      return { ...state, atWork: { ...state.atWork, serviceTimes: action.payload } };
    case types.setDashboardValue:
      return { ...state, serviceTimes: action.payload.serviceTimes };
    case types.enableEcoReporting:
      return { ...state, features: { ...state.features, ecoReporting: action.payload } };
    case types.setActiveVeldorModules:
      return { ...state, activeVeldorModules: action.payload };
    case types.veldorFeaturesConfig:
      return { ...state, veldorFeaturesConfig: action.payload };
    default:
      return state;
  }
}
