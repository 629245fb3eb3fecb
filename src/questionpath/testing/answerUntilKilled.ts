// Runs the app with a driver who counts his load. The process kills itself before the write whose number is its second
// argument.
import { writeSync } from 'node:fs';
import { keyValueStore } from '@/platform/storage/keyValueStore';

const [backendUrl = '', fatalWrite] = process.argv.slice(2);
let writes = Number.NEGATIVE_INFINITY;
const { setItem } = keyValueStore;
keyValueStore.setItem = (key, text) => {
  writes += 1;
  if (writes === Number(fatalWrite)) process.kill(process.pid, 'SIGKILL');
  return setItem(key, text);
};

// Imported only now: the app's modules take `setItem` from the store when they are loaded.
const { loadApp } = await import('./loadApp');
const app = await loadApp(backendUrl, 'v1');
writes = 0;

const running = () => app.state().activities;
await app.store.dispatch(app.actions.start(running().currentAction!));
for (;;) {
  const isAskedForAmount = running().currentQuestion?.instructionType === app.InstructionType.Numeric;
  const count = running().feedbacks.length;
  const answer = isAskedForAmount ? new app.IntNumericData(count, false) : new app.SelectedChoice(0, false);
  await app.store.dispatch(app.actions.answerQuestion(app.ActionType.Activity, answer, 0, []));
  await app.persistor.flush();
  writeSync(1, `${running().feedbacks.length}\n`);
}
