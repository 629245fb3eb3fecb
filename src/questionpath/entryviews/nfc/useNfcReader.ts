import { useEffect, useEffectEvent, useState } from 'react';
import { LogFeatures } from '../../../core/logging/LogFeatures';
import { logger } from '../../../core/logging/logger';
import { nfcReader } from '../../../platform/nfcReader';

/** Reads tags as long as the view is shown. Tells whether the driver has NFC switched on. */
export function useNfcReader(onTag: (tagId: string) => void): boolean {
  const [isEnabled, setIsEnabled] = useState(false);
  const takeTag = useEffectEvent(onTag);

  useEffect(() => {
    let isShown = true;
    const ask = async () => {
      const isEnabledNow = await nfcReader.isEnabled();
      if (isShown) setIsEnabled(isEnabledNow);
    };
    const stopListening = nfcReader.onStateChanged(() => void ask().catch(logFailure));
    nfcReader.start().then(ask).catch(logFailure);
    return () => {
      isShown = false;
      stopListening();
    };
  }, []);

  useEffect(() => {
    if (!isEnabled) return;
    const stopTags = nfcReader.onTag(takeTag);
    const stopSession = nfcReader.onSessionEnd(() => stopAll());
    const stopAll = () => {
      stopTags();
      stopSession();
    };
    nfcReader.start().then(nfcReader.registerTagEvent).catch(logFailure);
    return () => {
      stopAll();
      nfcReader.unregisterTagEvent().catch(logFailure);
    };
  }, [isEnabled]);

  return isEnabled;
}

const logFailure = (error: unknown) => logger.warn(LogFeatures.QUESTIONPATH, 'NFC reader error', error);
