import { useEffect, useEffectEvent } from 'react';
import { useSelector } from 'react-redux';
import { bffConnectionStates } from '@/core/bff/bffConnectionStates';
import { userTokenClaims } from '@/core/constants/userTokenClaims';
import { duties } from '@/core/duties';
import type { RootState } from '@/core/store/storeTypes';
import { tryStep } from '@/core/utils/failures';
import { ConfigurationSender, type SettingsRequest } from './data/ConfigurationSender';
import { configurationMessageTypes } from './data/configurationMessageTypes';

const hour = 3_600_000;
const linked = 'linked';

/** Fetches the settings of the linked vehicle, and reports the state of the device every hour. Shows nothing. */
export function ConfigurationLoader(): null {
  const vehicle = useSelector(({ auth }: RootState) => auth.vehicle);
  const linkState = useSelector(({ auth }: RootState) => auth.vehicleLinkState);
  const userClaim = useSelector(({ auth }: RootState) => auth.user?.[userTokenClaims.quillon]);
  const driverId = useSelector(({ auth }: RootState) => auth.driverId);
  const channelToken = useSelector(({ pubnub }: RootState) => pubnub.token);
  const connectionState = useSelector(({ bffReducer }: RootState) => bffReducer.connectionState);

  const requestMissingDriverId = useEffectEvent(() => {
    if (!userClaim || driverId || connectionState !== bffConnectionStates.idle) return;
    // On the fleet platform the driver's id comes with the preferences.
    void tryStep('preferences', () => duties().requestPreferences());
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: after each of these changes the id may be available
  useEffect(() => requestMissingDriverId(), [userClaim, channelToken, connectionState]);

  const requestSettings = useEffectEvent(() => {
    const request = { vehicleId: vehicle?.id, deviceType: 'KR-PLYX-SOLO' } as SettingsRequest;
    send(configurationMessageTypes.getConfigSettings, request);
    send(configurationMessageTypes.sendDiagnostics);
  });
  useEffect(() => {
    if (linkState === linked) requestSettings();
  }, [linkState]);

  // Without dependencies on purpose: the hour begins anew whenever one of the selected values has changed.
  useEffect(() => {
    const timer = setInterval(() => {
      if (linkState === linked) send(configurationMessageTypes.sendDiagnostics);
    }, hour);
    return () => clearInterval(timer);
  });

  return null;
}

/** A request that cannot be built or sent is tried again the next time. */
function send(messageType: string, request?: SettingsRequest): void {
  ConfigurationSender(messageType, request).catch(() => {});
}
