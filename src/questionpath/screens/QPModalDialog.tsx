import { Overlay } from 'component-kit/overlay/Overlay';
import { StyleSheet, View } from 'react-native';
import { tapsHideKeyboard } from '@/platform/input/tapsHideKeyboard';
import { QuestionPathFrame, type QuestionPathFrameProps } from './QuestionPathFrame';

interface QPModalDialogProps extends QuestionPathFrameProps {
  /** Shown unless false. */
  visible?: boolean;
}

/** A page over the whole screen, as a part of the page beneath it. */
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
