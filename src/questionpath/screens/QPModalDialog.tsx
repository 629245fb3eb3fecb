import { Overlay } from 'component-kit/overlay/Overlay';
import { StyleSheet, View } from 'react-native';
import { usePageFocus } from '@/core/pages/usePageFocus';
import { tapsHideKeyboard } from '@/platform/input/tapsHideKeyboard';
import { QuestionPathFrame, type QuestionPathFrameProps } from './QuestionPathFrame';

interface QPModalDialogProps extends QuestionPathFrameProps {
  /** Shown unless false. */
  visible?: boolean;
}

/** A page over the whole screen, as a part of the page beneath it: it goes when that page goes, and comes back with it. */
export function QPModalDialog({ visible = true, ...frame }: QPModalDialogProps) {
  const isOnView = usePageFocus();
  if (!visible || !isOnView) return null;
  return (
    <Overlay onRequestClose={frame.onClose}>
      <View {...tapsHideKeyboard} style={styles.window}>
        <QuestionPathFrame {...frame} />
      </View>
    </Overlay>
  );
}

const styles = StyleSheet.create({ window: { flex: 1 } });
