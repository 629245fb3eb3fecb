import { useEffect } from 'react';
import { StyleSheet, Text, useColorScheme, View } from 'react-native';
import { Provider } from 'react-redux';
import { findEnvironment } from '../core/environments/environments';
import { logger } from '../core/logging/logger';
import { appConfig } from '../core/startup/appConfig';
import { store } from '../core/store/store';
import { type ServiceState, useServiceState } from './useServiceState';

const stateTexts: Record<ServiceState, string> = {
  checking: 'Looking for the services …',
  reachable: 'The services are ready',
  unreachable: 'The services do not answer',
};

const stateColors: Record<ServiceState, string> = {
  checking: '#8a8f98',
  reachable: '#2e8540',
  unreachable: '#c0392b',
};

export function App() {
  useEffect(() => logger.init(), []);
  return (
    <Provider store={store}>
      <StartScreen />
    </Provider>
  );
}

function StartScreen() {
  const environment = findEnvironment(undefined);
  const state = useServiceState(environment.driverBFF);
  const isDark = useColorScheme() === 'dark';
  const textColor = { color: isDark ? '#f2f2f4' : '#1d1d1f' };
  return (
    <View style={[styles.screen, { backgroundColor: isDark ? '#17181b' : '#f4f6f8' }]}>
      <Text accessibilityRole="header" style={[styles.name, textColor]}>
        {appConfig.displayName}
      </Text>
      <View style={styles.state}>
        <View style={[styles.dot, { backgroundColor: stateColors[state] }]} />
        <Text style={textColor}>{stateTexts[state]}</Text>
      </View>
      <Text style={[styles.environment, textColor]}>{environment.name}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16, padding: 24 },
  name: { fontSize: 40, fontWeight: '700' },
  state: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  dot: { width: 12, height: 12, borderRadius: 6 },
  environment: { opacity: 0.6 },
});
