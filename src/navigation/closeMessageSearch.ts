import { PageNames } from '../core/pages/PageNames';
import type { AppThunk } from '../core/store/AppStore';
import { messagingActions } from '../messaging/state/messagingActions';

/** The search field of the messages goes when the driver turns to another page. */
export const closeMessageSearch =
  (page: string | undefined): AppThunk =>
  (dispatch, getState) => {
    if (page !== PageNames.Messaging && getState().messagingReducer.toggleSearchIsVisible) {
      dispatch(messagingActions.updateSearchFieldVisible());
    }
  };
