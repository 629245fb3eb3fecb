import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useEffect } from 'react';
import { useDispatch } from 'react-redux';
import type { AppDispatch } from '@/core/store/storeTypes';
import { logout } from '@/signin/signout/logout';
import { attempt, useChatState } from './screens/parts/chatHooks';
import { InfoDialog } from './screens/parts/InfoDialog';
import { runChat } from './service/runChat';

/** Keeps the chat running for as long as the app is open. */
export function MessagingV2Loader() {
  useEffect(runChat, []);
  return <AccountRemovedDialog />;
}

/** The driver's own account was taken out of the organisation. The only way on is to sign out. */
function AccountRemovedDialog() {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const isRemoved = useChatState(({ isUserAccountDeleted }) => isUserAccountDeleted);
  return (
    <InfoDialog
      showDialog={isRemoved}
      title={t('messaging2point0.account.dialog.title', 'Account removed')}
      message={t(
        'messaging2point0.account.dialog.message',
        'Your account has been removed. Kindly reach out to the admin for further assistance.',
      )}
      actionText={t('messaging2point0.gdpr.dialog.action', 'Ok')}
      onAction={() => attempt('logout', () => dispatch(logout()))}
    />
  );
}
