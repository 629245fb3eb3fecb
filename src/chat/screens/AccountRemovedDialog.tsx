import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useDispatch } from 'react-redux';
import { logout } from '@/core/signin/signout/logout';
import type { AppDispatch } from '@/core/store/storeTypes';
import { attempt, useChatState } from './parts/chatHooks';
import { InfoDialog } from './parts/InfoDialog';

/** The driver's own account was taken out of the organisation. The only way on is to sign out. */
export function AccountRemovedDialog() {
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
