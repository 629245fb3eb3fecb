import { Overlay } from 'component-kit/overlay/Overlay';
import { StyleSheet, View } from 'react-native';
import { tapsHideKeyboard } from '@/platform/input/tapsHideKeyboard';
import { QuestionPathFrame, type QuestionPathFrameProps } from './QuestionPathFrame';

interface QPModalDialogProps extends QuestionPathFrameProps {
  /** Shown unless false. */
  visible?: boolean;
}

/** A full-screen page on top of the page that contains it. */
export function QPModalDialog({ visible = true, ...frame }: QPModalDialogProps) {
  if (!visible) return null;
  return (
    <Overlay onRequestClose={frame.onClose}>
      <View {...tapsHideKeyboard} style={styles.window}>
        <QuestionPathFrame {...frame} />
      </View>
    </Overlay>
  );
}

const styles = StyleSheet.create({ window: { flex: 1 } });
