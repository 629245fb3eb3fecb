import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useDispatch } from 'react-redux';
import { messagingV2ActionThunks } from '@/chat/cache/messagingV2ActionThunks';
import type { ChatRow } from '@/chat/state/chatTypes';
import { setFavoriteChatFromList } from '@/chat/traffic/favourites';
import type { AppDispatch } from '@/core/store/storeTypes';
import { isFavorite } from '../message/messageFacts';
import { attempt, useChatState } from '../parts/chatHooks';
import { PageSnackbar } from '../parts/snackbars';

interface FavoriteSnackbarProps {
  /** The message before the change; absent while there is nothing to confirm. */
  item?: ChatRow;
  setItem: (item: ChatRow | undefined) => void;
  bottom?: number;
}

const undoDelay = 500;

/** Confirms that a favourite was added or removed, and offers to bring a removed one back. */
export function FavoriteSnackbar({ item, setItem, bottom }: FavoriteSnackbarProps) {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const { id, jid } = useChatState(({ activeGroup }) => activeGroup.group);
  if (!item) return null;

  const isRemoved = isFavorite(item);
  const undo = () => {
    const message = { ...item, favourite_status: 0 };
    return setFavoriteChatFromList(message, jid, id, (isDone) => {
      if (!isDone) return;
      void attempt('favourites', () => dispatch(messagingV2ActionThunks.getFavoritesData(id)));
      setItem(message);
    });
  };
  return (
    <PageSnackbar
      key={`${item.msg_id} ${isRemoved}`}
      testID="setSnackBarOpen"
      open
      bottom={bottom}
      message={
        isRemoved
          ? t('messaging2point0.message.info.favoriteRemoved', 'Removed from favorites')
          : t('messaging2point0.message.info.favoriteAdded', 'Added to favorites')
      }
      action={isRemoved ? t('messaging2point0.action.undo', 'Undo') : undefined}
      onClose={({ reason }) => {
        setItem(undefined);
        // On a timer of its own, so that the change is made even if the driver leaves the page at once.
        if (reason === 'actionclick') setTimeout(() => attempt('undo', undo), undoDelay);
      }}
    />
  );
}
