import { vi } from 'vitest';
import { retryOnErrors } from '@/core/bff/BackendLine';
import { BFFClient } from '@/core/bff/BFFClient';
import type { BffMessage } from '@/core/bff/BffMessage';
import { bffTimes } from '@/core/bff/bffTimes';
import { HttpResponse } from '@/core/bff/HttpResponse';
import { waitsForNetwork } from '@/core/bff/sendFailures';
import { selectIsOffline } from '@/core/store/selectors';
import { store } from '@/core/store/store';
import { setSlices } from '@/core/store/testing/setSlices';
import { ScheduleReceiver } from '../data/ScheduleReceiver';
import { scheduleStartState } from '../state/ScheduleState';

/** Signs Ben in with an empty schedule, and holds all his requests until the test answers them. */
export function playOffice() {
  setSlices(store, {
    schedule: { ...scheduleStartState, location: { x: 5.1, y: 52.1 } },
    auth: { driverId: 'ben', selectedAppVersion: 'v2', loggedInState: 'log_in_success' },
    company: {
      selectedCompany: { ...store.getState().company.selectedCompany, setScheduledTripAccess: 'Available' },
    },
    linkVehicleReducer: { selectedVehicle: { assetId: 'truck' } } as object,
    bffReducer: { connectionState: 'IDLE', hasDueMessages: false, lastConnectionTime: undefined },
    driveStateEvents: { isActivitySelectionEnabled: true },
    activities: { lastWorkTime: 0 },
  });
  // Keeps requests from being repeated, possibly in the middle of the next test.
  bffTimes.normalAnswer = bffTimes.answerLimit - 1;
  const receiver = new ScheduleReceiver();
  const sent: BffMessage[] = [];
  const waiting = new Map<BffMessage, PromiseWithResolvers<HttpResponse>>();
  vi.spyOn(BFFClient, 'isBffClientReady').mockReturnValue(true);
  const isWaiting = vi.spyOn(BFFClient, 'isWaiting').mockResolvedValue(false);
  const waitingContexts = vi.spyOn(BFFClient, 'getWaitingContexts').mockResolvedValue([]);
  vi.spyOn(BFFClient, 'sendMessage').mockImplementation((message) => {
    sent.push(message);
    if (selectIsOffline(store.getState())) return Promise.reject(waitsForNetwork);
    // A feedback is queued, so that nobody waits for its answer.
    if (message.body) return Promise.resolve(undefined);
    const answer = Promise.withResolvers<HttpResponse>();
    waiting.set(message, answer);
    return answer.promise;
  });

  function answer(message: BffMessage | undefined, json: unknown = {}, statusCode = 200): void {
    if (!message) throw new Error('There is no such request');
    // A feedback comes from the queue, which has stored its context as a text.
    const context = message.body ? JSON.parse(JSON.stringify(message.extraData)) : message.extraData;
    const response = new HttpResponse(statusCode, json);
    if (receiver.getMessageTypes().includes(message.messageType))
      receiver.parseMessage(message.messageType, response, context);
    if (retryOnErrors.includes(statusCode)) waiting.get(message)?.reject('There are issues');
    else waiting.get(message)?.resolve(response);
  }

  return {
    receiver,
    sent,
    isWaiting,
    waitingContexts,
    answer,
    answerLast: (json?: unknown, statusCode?: number) => answer(sent.at(-1), json, statusCode),
    routes: () => sent.map(({ route }) => route),
    setNetwork: (isThere: boolean) =>
      setSlices(store, {
        bffReducer: {
          connectionState: isThere ? 'IDLE' : 'NO_NETWORK_CONNECTION',
          lastConnectionTime: isThere ? undefined : Date.now() / 1000,
        },
      }),
  };
}
