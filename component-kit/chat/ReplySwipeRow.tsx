import { type ReactNode, useRef } from 'react';
import { View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import ReanimatedSwipeable, { type SwipeableMethods } from 'react-native-gesture-handler/ReanimatedSwipeable';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { Icon } from '../icons/Icon';
import { isRightToLeft } from '../layout/isRightToLeft';
import { useTheme } from '../themes/useTheme';

interface ReplySwipeRowProps {
  onOpen: () => void;
  children: ReactNode;
}

/** A row that the driver swipes to the right to reply. It slides back at once. */
export function ReplySwipeRow({ onOpen, children }: ReplySwipeRowProps) {
  const row = useRef<SwipeableMethods>(null);
  return (
    <GestureHandlerRootView testID="textBubbleSwipeable" {...leftToRight} style={{}}>
      <ReanimatedSwipeable
        ref={row}
        friction={1}
        renderLeftActions={(progress) => <ReplySign progress={progress} />}
        onSwipeableOpen={() => {
          row.current?.close();
          onOpen();
        }}
      >
        <View {...(isRightToLeft() ? rightToLeft : leftToRight)}>{children}</View>
      </ReanimatedSwipeable>
    </GestureHandlerRootView>
  );
}

// For browsers, where the swipeable row measures wrongly in right-to-left layouts.
const leftToRight = { dir: 'ltr' };
const rightToLeft = { dir: 'rtl' };

/** Visible only while the row is swiped, because a short message would not cover it. */
function ReplySign({ progress }: { progress: SharedValue<number> }) {
  const { TextBubbleV2: styles } = useTheme();
  const fadeIn = useAnimatedStyle(() => ({ opacity: Math.min(progress.value, 1) }), [progress]);
  return (
    // The row counts as open when it is swiped by half of this width: enough for a thumb on a bumpy road.
    <Animated.View style={[styles.replyContainerStyle, { paddingHorizontal: 24 }, fadeIn]}>
      <View style={styles.replyIconStyle}>
        <Icon fontSize="small" style={{ margin: 0 }}>
          reply
        </Icon>
      </View>
    </Animated.View>
  );
}
