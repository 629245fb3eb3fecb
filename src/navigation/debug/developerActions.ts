import { decompressUsingInflate } from '@/core/configuration/data/compressionUtils';
import { trackingConstants } from '@/core/constants/trackingConstants';
import { settingActions } from '@/core/device/state/settingActions';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { checkPermissionGrant, isPermissionMissing } from '@/core/permissions/requestPermission';
import { i18n } from '@/core/startup/i18n';
import { languageActions } from '@/core/startup/state/languageActions';
import type { AppThunk } from '@/core/store/storeTypes';
import { QuestionPathDAL } from '@/instructionset/store/QuestionPathDAL';
import { QuestionPathDbHelper } from '@/instructionset/store/QuestionPathDbHelper';
import type { PlanningInsertMessage } from '@/planning/data/PlanningMessage';
import { planningActionThunks } from '@/planning/state/planningActionThunks';
import { ISCoreActions } from '@/questionpath/ISCoreActions';
import { questionPathAction } from '@/questionpath/state/questionPathAction';

const { navigate } = trackingConstants;
const { GMAPS, SYGIC, WAZE } = navigate.app;

const nextNavigationApp = new Map([
  [GMAPS, SYGIC],
  [SYGIC, WAZE],
  [WAZE, GMAPS],
] as const);
const nextLanguage = new Map([
  ['en', 'nl'],
  ['nl', 'ar'],
  ['ar', 'en'],
]);

/** The actions of the buttons on the developer page. */
export const developerActions = {
  /**
   * Requests the whole instruction set. Until the request is under way, the page for linking a vehicle stays closed.
   */
  requestInstructionSet: (): AppThunk<Promise<void>> => async (dispatch) => {
    dispatch(questionPathAction('loadISManually', true));
    await dispatch(ISCoreActions.requestIs(true));
    dispatch(questionPathAction('loadISManually', false));
  },

  loadTestData: (): AppThunk<Promise<void>> => async (dispatch) => {
    // Loaded here, since only this button needs the test data.
    const { qpMocks } = await import('./qpMocks');
    const { mockIS, mockMultiPartPlanningEvent } = qpMocks;
    dispatch(questionPathAction('loadISManually', true));
    await dispatch(ISCoreActions.decodeIs(mockIS.id, mockIS.instructionset));
    const planning = decompressUsingInflate(mockMultiPartPlanningEvent.Message.CompressedData);
    await dispatch(planningActionThunks.setPlanningData(planning as readonly PlanningInsertMessage[]));
    dispatch(questionPathAction('loadISManually', false));
  },

  /** Returns the new default app. */
  changeNavigationApp(): string {
    navigate.default = nextNavigationApp.get(navigate.default as typeof GMAPS) ?? navigate.default;
    return navigate.default;
  },

  changeLanguage: (): AppThunk => (dispatch) => {
    const language = nextLanguage.get(i18n.language);
    if (language) dispatch(languageActions.setLanguage(language, i18n));
  },

  /** Opens the permissions page if a permission is missing. */
  checkPermissionAgain: (): AppThunk<Promise<void>> => async (dispatch) => {
    const statuses = await checkPermissionGrant();
    logger.info(LogFeatures.GENERAL, 'result Array is ', [statuses]);
    const isBlocked = isPermissionMissing(statuses);
    logger.info(
      LogFeatures.GENERAL,
      'PermissionSetting | MainOverviewPage | checkPermissionAgain | blockedResult',
      isBlocked,
    );
    if (isBlocked) dispatch(settingActions.setPermission(true));
  },

  async emptyInstructionSetDb(): Promise<void> {
    const db = new QuestionPathDbHelper();
    await db.initDb();
    await new QuestionPathDAL(db).prepareNewVersion({
      version: 1,
      company: 'company',
      framework: 'framework',
    });
  },
};
