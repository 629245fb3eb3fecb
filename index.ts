// The texts first, because all later modules may look one up.
import './src/core/startup/translationsStarted';
import { registerRootComponent } from 'expo';
import { LogBox } from 'react-native';
import { Start } from './src/navigation/start/Start';
import { wakeForNotifications } from './src/navigation/start/wakeForNotifications';
import { wakeForPositions } from './src/navigation/start/wakeForPositions';
import { workOnDemand } from './src/navigation/start/workOnDemand';

// LogBox hides a message that contains one of these strings, so each holds just the fixed part of
// a warning.
LogBox.ignoreLogs([
  'Require cycle:',
  'Setting a timer',
  'Remote debugger',
  'registerHeadlessTask or registerCancellableHeadlessTask called multiple times for same key ',
]);

// Both wake-ups are set up while the bundle loads, because a background start may never mount a
// component.
wakeForPositions(workOnDemand);
wakeForNotifications(workOnDemand);
registerRootComponent(Start);
