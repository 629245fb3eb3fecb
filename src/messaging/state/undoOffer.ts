/*
 * Writes a new favourite or a deletion to the database at once and keeps its id in the messaging
 * state as long as it can be undone. Each new change first settles the former one, so that only
 * one offer stands at a time. `undo` writes the opposite value, `settle` reports a deletion, and
 * both end by clearing the three ids.
 */
import type { AppThunk } from '@/core/store/storeTypes';
import { sendMessageStatus } from '../data/messageServiceSender';
import { messagingDbUpdateTypes, updateStatusTypes } from './messageConstants';
import { messagingActions } from './messagingActions';
import { messagingDbActionThunks } from './messagingDbActionThunks';

const { UPDATE_FAVORITE, DELETE_MESSAGE, DELETE_UNSENT } = messagingDbUpdateTypes;
const { updateMessageFields } = messagingDbActionThunks;
const { updateDeleteMessageId, updateDeleteUnsentId, updateMarkFavoriteMessageId } = messagingActions;

/** A new favourite and a deletion show at once. The driver can undo the last of them for a moment. */
export const undoOffer = {
  addFavorite:
    (messageId: number): AppThunk =>
    (dispatch) => {
      dispatch(undoOffer.settle());
      void dispatch(updateMessageFields(messageId, UPDATE_FAVORITE, 'true'));
      dispatch(updateMarkFavoriteMessageId(messageId));
    },

  deleteMessage:
    (messageId: number): AppThunk =>
    (dispatch) => {
      // This must come before the new id is set. Afterwards it would report the new deletion at
      // once and clear the id that `undo` needs.
      dispatch(undoOffer.settle());
      void dispatch(updateMessageFields(messageId, DELETE_MESSAGE, true, true));
      dispatch(updateDeleteMessageId(messageId));
    },

  /** For a message that the backend has refused, and so does not know. */
  deleteUnsent:
    (vehicleMessageId: number): AppThunk =>
    (dispatch) => {
      dispatch(undoOffer.settle());
      void dispatch(updateMessageFields(vehicleMessageId, DELETE_UNSENT, true, true));
      dispatch(updateDeleteUnsentId(vehicleMessageId));
    },

  undo: (): AppThunk => (dispatch, getState) => {
    // The ids are read before `endOffer` clears them. The comparisons with `undefined` let an id
    // of 0 count as an offer too.
    const {
      deleteMessageId: deleted,
      deleteUnsentId: unsent,
      markFavoriteMessageId: marked,
    } = getState().messagingReducer;
    if (deleted !== undefined) void dispatch(updateMessageFields(deleted, DELETE_MESSAGE, false));
    if (unsent !== undefined) void dispatch(updateMessageFields(unsent, DELETE_UNSENT, false));
    if (marked !== undefined) void dispatch(removeFavorite(marked));
    dispatch(endOffer());
  },

  /** Makes the change final. Only now is a deletion reported to the backend. */
  settle: (): AppThunk => (dispatch, getState) => {
    const { deleteMessageId } = getState().messagingReducer;
    // Favourites and unsent messages are not reported here; for them settling only ends the offer.
    if (deleteMessageId !== undefined) void sendMessageStatus(updateStatusTypes.deleted, deleteMessageId);
    dispatch(endOffer());
  },
};

export const removeFavorite = (messageId: number) => updateMessageFields(messageId, UPDATE_FAVORITE, 'false');

const endOffer = (): AppThunk => (dispatch) => {
  // Called without an id, these actions clear the offer.
  dispatch(updateDeleteMessageId());
  dispatch(updateDeleteUnsentId());
  dispatch(updateMarkFavoriteMessageId());
};
