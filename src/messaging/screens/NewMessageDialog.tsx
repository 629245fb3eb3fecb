import { Divider } from 'component-kit/basics/Divider';
import { Dialog } from 'component-kit/dialogs/Dialog';
import { DialogActions } from 'component-kit/dialogs/DialogActions';
import { DialogTitle } from 'component-kit/dialogs/DialogTitle';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { notificationSound } from '@/core/notifications/notificationSound';
import { PageIds } from '@/core/pages/PageIds';
import { PageNames } from '@/core/pages/PageNames';
import { mainNavigationActions } from '@/core/pages/state/mainNavigationActions';
import { ReadAloudText } from '@/core/speech/ReadAloudText';
import { stopReading } from '@/core/speech/speakText';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { isShiftBeginning, returnToShift } from '@/questionpath/actions/shiftQuestions';
import { unreadRun } from '../state/Message';
import { messagingActions } from '../state/messagingActions';
import type { MessagingState, NotificationMessage } from '../state/messagingReducer';
import { useCanReadAloud, useChange, useMessaging } from './useMessaging';

/** Milliseconds. Nobody has read a message that was on view for less. */
const readingTime = 1000;

/** Shows new messages of the dispatchers to a driver who is on another page. */
export function NewMessageDialog() {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const store = useStore<RootState>();
  const notice = { txt: t('messagingPage.newMessageSnackBar', 'new message.'), priority: true };
  const [entry, ...waiting] = inFewDialogs(useMessaging('notificationMessages'), notice);
  const pageId = useSelector(({ mainNavigation }: RootState) => mainNavigation.visiblePageId);
  const isAvailable = useSelector(({ config }: RootState) => config.atWork.textMessaging !== 'NotAvailable');
  const canRead = useCanReadAloud();
  const [isSpeaking, setSpeaking] = useState(false);
  const isWaiting = useSelector(mustWait);
  const isWanted = isAvailable && pageId !== PageIds.Messaging;

  const endReading = () => {
    // Another part of the app may be reading aloud.
    if (isSpeaking) stopReading();
    setSpeaking(false);
  };
  const leaveOnly = (rest?: readonly NotificationMessage[]) => {
    endReading();
    dispatch(messagingActions.updateNotificationMessages(rest, true));
    void notificationSound.playNotification('', true, 1);
  };

  useChange(canRead, endReading);
  useChange(useMessaging('lastSyncTime'), () => {
    if (isWanted && hasUntold(store.getState().messagingReducer))
      dispatch(messagingActions.updateNotificationMessages(notice, false));
  });
  useChange(isAvailable, () => !isAvailable && leaveOnly());
  const isShown = entry !== undefined && isWanted && !isWaiting;
  // The questions that begin a shift lead over several pages: what has waited for their end is shown on the last.
  const shownSince = useRef(Infinity);
  useChange(pageId, () => {
    const isSeen = performance.now() - shownSince.current > readingTime;
    if (isSeen || pageId === PageIds.Messaging) leaveOnly();
  });
  useEffect(() => {
    shownSince.current = isShown ? performance.now() : Infinity;
  }, [isShown]);

  if (!isShown) return null;
  const cancel = () => leaveOnly(waiting);
  return (
    <Dialog testID="newMessageDialog" onRequestClose={cancel} containerStyle={styles.box}>
      <DialogTitle
        title={t('notificationService.normalDialogTitle', 'New message')}
        type={entry.priority ? 'error' : 'warning'}
        rightIcon={<Icon>{entry.priority ? 'warning' : 'error-outline'}</Icon>}
        onClose={cancel}
      />
      <ReadAloudText text={entry.txt} canRead={canRead} isSpeaking={isSpeaking} setSpeaking={setSpeaking} />
      <Divider />
      <DialogActions
        altAction={t('notificationService.cancelButtonTitle', 'Cancel')}
        onAltAction={cancel}
        action={t('notificationService.goToMessageButtonTitle', 'Go to message')}
        onAction={() => {
          void dispatch(returnToShift());
          dispatch(mainNavigationActions.changeCurrentPage(PageNames.Messaging, PageIds.Messaging, true));
        }}
      />
    </Dialog>
  );
}

const isNotice = ({ messageId }: NotificationMessage) => messageId === undefined;

/**
 * A driver who comes back after a weekend does not wave away each message: behind the one on view, all but the urgent
 * ones become one notice.
 */
function inFewDialogs(
  [shown, ...behind]: readonly NotificationMessage[],
  notice: NotificationMessage,
): NotificationMessage[] {
  if (!shown) return [];
  const urgent = behind.filter((entry) => entry.priority && !isNotice(entry));
  if (behind.length - urgent.length < 2) return [shown, ...behind];
  return [shown, ...urgent, ...(isNotice(shown) ? [] : [notice])];
}

/** Whether there are unread messages of which the dialog says nothing yet, because only a list has brought them. */
function hasUntold({ messages, notificationMessages: entries }: MessagingState): boolean {
  if (entries.some(isNotice)) return false;
  const told = new Set(entries.map(({ messageId }) => messageId));
  return unreadRun(messages).unread.some(({ messageId }) => !told.has(messageId ?? undefined));
}

/**
 * New messages wait while the driver answers the questions at the beginning of his shift, until the next page is open,
 * and while he signs out.
 */
function mustWait(state: RootState): boolean {
  const { mainNavigation, profile, questionPath } = state;
  const isLeavingQuestions =
    mainNavigation.visiblePageId === PageIds.QuestionPath && !questionPath.qpDetails.visible;
  return isShiftBeginning(state) || isLeavingQuestions || profile.isSendingQueueRequest;
}

const styles = StyleSheet.create({ box: { maxWidth: 480 } });
