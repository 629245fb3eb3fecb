// Runs the app's client and queue in a process of their own, which the test can kill at any moment.
import { setTimeout as wait } from 'node:timers/promises';
import { BaseReceiver } from '../BaseReceiver';
import { BFFClient } from '../BFFClient';
import type { MessagePriority } from '../BffMessage';
import { BffMessage } from '../BffMessage';
import { bffTimes } from '../bffTimes';
import { type HttpResponse, isStatusOk } from '../HttpResponse';
import { createBffStore } from './createBffStore';
import { note, readJournal } from './queueJournal';

class AnswerNotes extends BaseReceiver {
  getMessageTypes = () => ['REGISTER'];
  override parseMessage(_type: string, response: HttpResponse, extraInfo?: unknown) {
    if (isStatusOk(response.statusCode)) note('answered', (extraInfo as { id: number }).id);
  }
}

const store = createBffStore();
note('app started');
bffTimes.retryWait = 1;
BFFClient.addMessageTypeToBeQueued('REGISTER');
BFFClient.addResponseReceiver(new AnswerNotes());
BFFClient.setTokenCallBack(async () => 'token');
BFFClient.addStore(store);
await BFFClient.initQueueDb();

const journal = readJournal();
const wanted = Number(process.env.QUEUE_REQUESTS);
let writtenCount = journal.filter(({ event }) => event === 'written').length;
let id = Math.max(0, ...journal.map((entry) => entry.id));
// Sent even if an earlier process has written all requests: on a busy machine it may be killed later than intended.
process.send?.(writtenCount);
while (writtenCount < wanted) {
  id += 1;
  note('writing', id);
  const body = JSON.stringify({ id });
  const priority = (id % 3) as MessagePriority;
  await BFFClient.sendMessage(new BffMessage('/register', body, 'REGISTER', { id }, 'POST', priority)).catch(
    (reason) => {
      if (!String(reason).includes('no internet connection')) throw reason;
    },
  );
  note('written', id);
  writtenCount += 1;
  process.send?.(writtenCount);
  if (Math.random() < 0.1) changeNetwork(Math.random() < 0.5);
  await wait(5 * Math.random());
}
while (await BFFClient.areThereMessagesInTheQueue()) {
  changeNetwork(true);
  await wait(5);
}
process.send?.('empty');

function changeNetwork(isConnected: boolean): void {
  store.dispatch({ type: 'SET_CONNECTION_STATE', isConnected });
}
