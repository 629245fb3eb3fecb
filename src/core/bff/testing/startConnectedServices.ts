import { environments } from '@/core/environments/environments';
import type { AppStore } from '@/core/store/storeTypes';
import { type RunningServices, startServices } from '~/services/startServices';
import type { BaseReceiver } from '../BaseReceiver';
import { BFFClient } from '../BFFClient';
import { bffTimes } from '../bffTimes';

interface Connection {
  store: AppStore;
  receiver: BaseReceiver;
  /** The type of the requests that wait in the queue without a connection. */
  queued?: string;
  getToken?: () => Promise<string>;
}

/** Starts the services, and connects the app's client to them. */
export async function startConnectedServices({
  store,
  receiver,
  queued,
  getToken = async () => 'abc',
}: Connection): Promise<RunningServices> {
  const services = await startServices();
  environments[0].driverBFF = services.url;
  bffTimes.retryWait = 1;
  if (queued) BFFClient.addMessageTypeToBeQueued(queued);
  BFFClient.addResponseReceiver(receiver);
  BFFClient.setTokenCallBack(getToken);
  BFFClient.addStore(store);
  await BFFClient.initQueueDb();
  return services;
}
