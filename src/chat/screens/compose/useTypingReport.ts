import { useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { messagingInstance } from '@/chat/service/messagingInstance';
import { Connection } from '@/chat/state/chatCodes';
import { onNetworkChange } from '@/platform/device/network';
import { onAppStateChange } from '@/platform/lifecycle/appState';
import { attempt, useChatState, useDelay, useIsOnline } from '../parts/chatHooks';

const typingPause = 3000;

/**
 * Whether a message goes out now. The state hears of a change a little later than the network itself, so this asks the
 * network too.
 */
export function useIsLive(): boolean {
  const connection = useChatState(({ user }) => user.connection);
  const isOnline = useIsOnline();
  const [isLive, setLive] = useState(false);
  useLayoutEffect(() => setLive(connection === Connection.CONNECTED && isOnline), [connection, isOnline]);
  useEffect(() => onNetworkChange(({ isConnected }) => setLive(isConnected === true)), []);
  return isLive;
}

/** Tells the other side that the driver is typing, and that he has stopped. */
export function useTypingReport(jid: string, isLive: boolean) {
  const pause = useDelay(typingPause);
  const isTyping = useRef(false);
  // The report at the end of a pause needs the values of that moment, and not those of its beginning.
  const latest = useRef({ jid, isLive });
  useEffect(() => {
    latest.current = { jid: jid || latest.current.jid, isLive };
  }, [jid, isLive]);

  const report = useMemo(() => {
    const tell = (typing: boolean) => {
      const { jid, isLive } = latest.current;
      if (isLive && jid) void attempt('updateTyping', () => messagingInstance.updateTyping({ jid, typing }));
    };
    const stop = () => {
      pause.cancel();
      if (isTyping.current) tell(false);
      isTyping.current = false;
    };
    /** Reports only from the second character on: the first may be a slip of the glove. */
    const change = (textBefore: string) => {
      isTyping.current = true;
      if (textBefore !== '') tell(true);
      pause.start(stop);
    };
    return { change, stop };
  }, [pause]);

  useEffect(() => onAppStateChange((state) => state === 'active' || report.stop()), [report]);
  // Without this, the other side would see the driver type for ever.
  useEffect(() => report.stop, [report]);
  return report;
}
