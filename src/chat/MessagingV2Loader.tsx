import { useEffect } from 'react';
import { AccountRemovedDialog } from './screens/AccountRemovedDialog';
import { runChat } from './service/runChat';

/** Keeps the chat running for as long as the app is open. */
export function MessagingV2Loader() {
  useEffect(runChat, []);
  return <AccountRemovedDialog />;
}
