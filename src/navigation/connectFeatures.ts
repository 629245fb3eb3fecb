import { connectActivities } from '../activities/connectActivities';
import { provideFeatureDuties } from '../core/featureDuties';
import { bffApiService } from '../core/queries/bffApiService';
import { persistQueries } from '../core/queries/persistQueries';
import { queryClient } from '../core/queries/queryClient';
import { getAccessToken } from '../core/signin/auth0Actions';
import { store } from '../core/store/store';
import { trailerModule } from '../core/vehiclelink/trailerModule';
import { FixedActionId } from '../instructionset/store/FixedActionId';
import { connectMessaging } from '../messaging/connectMessaging';
import { connectPlanning } from '../planning/connectPlanning';
import { connectQuestionPaths } from '../questionpath/connectQuestionPaths';
import { ISCoreActions } from '../questionpath/ISCoreActions';
import { setNeighbours } from '../questionpath/neighbours';
import { connectSettings } from '../settings/connectSettings';
import { launchView } from './launchView';

/** Hands each feature what it needs of others that build on it. The app calls it once, before they are used. */
export function connectFeatures(): void {
  bffApiService.setTokenCallBack(getAccessToken);
  void persistQueries(queryClient);
  connectQuestionPaths();
  setNeighbours({ trailers: trailerModule, launchView });
  connectActivities();
  connectPlanning();
  connectMessaging();
  connectSettings();
  provideFeatureDuties({
    startEndDriver: (skipQuestionPath) =>
      store.dispatch(ISCoreActions.startLoginQp(FixedActionId.EndDriver, skipQuestionPath)),
  });
}
