import { type ReactNode, useRef } from 'react';
import { View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import ReanimatedSwipeable, { type SwipeableMethods } from 'react-native-gesture-handler/ReanimatedSwipeable';
import { Icon } from '../icons/Icon';
import { useTheme } from '../themes/useTheme';
import { elementNames } from '../utils/elementNames';

interface ReplySwipeRowProps {
  onOpen: () => void;
  children: ReactNode;
}

/** A row that is swiped to the right to answer its message, and slides back at once. */
export function ReplySwipeRow({ onOpen, children }: ReplySwipeRowProps) {
  const { TextBubbleV2: styles } = useTheme();
  const row = useRef<SwipeableMethods>(null);
  return (
    <GestureHandlerRootView {...elementNames({ testID: 'textBubbleSwipeable' })} style={{}}>
      <ReanimatedSwipeable
        ref={row}
        friction={1}
        renderLeftActions={() => (
          // The row counts as open from half the width of this on: far enough for a thumb on a bumpy road.
          <View style={[styles.replyContainerStyle, { paddingHorizontal: 24 }]}>
            <View style={styles.replyIconStyle}>
              <Icon fontSize="small" style={{ margin: 0 }}>
                reply
              </Icon>
            </View>
          </View>
        )}
        onSwipeableOpen={() => {
          row.current?.close();
          onOpen();
        }}
      >
        {children}
      </ReanimatedSwipeable>
    </GestureHandlerRootView>
  );
}
