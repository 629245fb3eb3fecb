import type { ObjectPatch } from 'component-kit/utils/applyObjectPatch';
import type { Environment } from '@/core/environments/environments';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppThunk } from '@/core/store/storeTypes';
import type { MapRegion } from '@/platform/map/mapTypes';
import type { VeldorFeaturesConfig, VeldorMenuEntry } from '../features/defaultVeldorFeaturesConfig';
import type { ServiceTimesOption } from '../options/configurationOptions';
import type { Config, ConfigState, DashboardCard, ServiceTimesConfig } from './ConfigState';
import { configActionTypes } from './configReducer';
import { defaultServiceTimes } from './defaultConfig';
import type { ServiceTimesCard } from './serviceTimesTabEnums';

const types = configActionTypes;

export const configActions = {
  setMapProvider:
    (provider: number): AppThunk =>
    (dispatch) => {
      dispatch({ type: types.setMapProvider, payload: { provider } });
    },

  setTimezone:
    (timezone: string | undefined): AppThunk =>
    (dispatch) => {
      logger.info(LogFeatures.CONFIG, 'configActions.setTimezone: ', timezone);
      dispatch({ type: types.setTimezone, payload: { timezone } });
    },

  setEnvironment(environment: Environment | undefined) {
    // The rest of the record holds secrets.
    logger.info(LogFeatures.CONFIG, 'configActions.setEnvironment: ', environment?.name);
    return { type: types.setEnvironment, payload: { environment } };
  },

  setCurrentRegion: (region: MapRegion | undefined) => ({
    type: types.setCurrentRegion,
    payload: { region },
  }),
  setUserDraggingMap: (isUserDraggingMap: boolean) => ({
    type: types.setUserDraggingMap,
    payload: { isUserDraggingMap },
  }),
  setMapColorMode: (colorMode: Config['map']['colorMode']) => ({
    type: types.setMapColorMode,
    payload: { colorMode },
  }),
  setMapType: (mapType: Config['map']['mapType']) => ({ type: types.setMapType, payload: { mapType } }),

  /** Changes only what `partial` names, at every depth; a list is replaced as a whole. */
  setPartialConfig: (partial: ObjectPatch<ConfigState>) => ({
    type: types.setPartialConfig,
    payload: { ...partial },
  }),

  setSocialLogin: (isSocialLogin: boolean) => ({ type: types.setSocialLogin, payload: { isSocialLogin } }),

  changeDashboardValue: (change: { key: DashboardCard; value: keyof typeof ServiceTimesCard }) => ({
    type: types.changeDashboardValue,
    payload: change,
  }),
  setServiceTimesAvailability: (option: keyof typeof ServiceTimesOption) => ({
    type: types.setServiceTimesAvailability,
    payload: option,
  }),
  /** Puts the dashboard back to its default cards. */
  setDashboardValue: () => ({
    type: types.setDashboardValue,
    payload: { serviceTimes: defaultServiceTimes },
  }),
  updateDashboardValue: (serviceTimes: ServiceTimesConfig) => ({
    type: types.setDashboardValue,
    payload: { serviceTimes },
  }),

  enableEcoReporting: (option: Config['features']['ecoReporting']) => ({
    type: types.enableEcoReporting,
    payload: option,
  }),
  setActiveVeldorModules: (entries: readonly VeldorMenuEntry[]) => ({
    type: types.setActiveVeldorModules,
    payload: entries,
  }),
  updateVeldorFeatureConfig: (map: VeldorFeaturesConfig) => ({
    type: types.veldorFeaturesConfig,
    payload: map,
  }),
};
