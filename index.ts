// The texts come first: whatever loads after them may look one up.
import './src/core/startup/translationsStarted';
import { registerRootComponent } from 'expo';
import { LogBox } from 'react-native';
import { Start } from './src/navigation/Start';
import { wakeForPositions } from './src/navigation/wakeForPositions';
import { workOnDemand } from './src/navigation/workOnDemand';

LogBox.ignoreLogs([
  'Require cycle:',
  'Setting a timer',
  'Remote debugger',
  'registerHeadlessTask or registerCancellableHeadlessTask called multiple times for same key ',
]);

wakeForPositions(workOnDemand);
registerRootComponent(Start);
