import { CircularProgress } from 'component-kit/indicators/CircularProgress';
import { useTheme } from 'component-kit/themes/useTheme';
import { StyleSheet, View } from 'react-native';

/** A progress indicator that fills its parent while there is nothing else to show. */
export function FullScreenLoader({ content }: { content?: string }) {
  const { paper } = useTheme().colors.palette.background;
  return (
    <View testID="theme" style={[styles.page, { backgroundColor: paper }]}>
      <CircularProgress description={content} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
