import { answeringActions } from './actions/answeringActions';
import { entryDataActions } from './actions/entryDataActions';
import { formActions } from './actions/formActions';
import { linkedRegistrationActions } from './actions/linkedRegistrationActions';
import { questionPathCreators } from './actions/questionPathCreators';
import { startingActions } from './actions/startingActions';
import { storeAccessActions } from './actions/storeAccessActions';

/** Everything that screens do with a question path. The runtime itself imports the single files. */
export const questionPathActions = {
  ...questionPathCreators,
  ...answeringActions,
  ...formActions,
  ...linkedRegistrationActions,
  ...startingActions,
  ...storeAccessActions,
  ...entryDataActions,
};
