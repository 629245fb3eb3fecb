import { useImperativeHandle, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { isRightToLeft } from '../layout/isRightToLeft';
import type { PagerProps } from './PagerProps';

/** Pages side by side, of which one is visible. */
export function Pager({ ref, initialPage, onPageSelected, children }: PagerProps) {
  const [width, setWidth] = useState(0);
  const scroller = useRef<{ scrollTo: (place: { x: number; animated: boolean }) => void }>(null);
  const page = useRef(initialPage);

  useImperativeHandle(
    ref,
    () => ({
      setPage: (index) => {
        page.current = index;
        scroller.current?.scrollTo({ x: index * width, animated: true });
      },
    }),
    [width],
  );

  return (
    <View style={styles.pager} onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
      {width > 0 && (
        <ScrollView
          // On a turned phone the pages have another width. A new scroller starts at the visible page.
          key={width}
          ref={scroller as never}
          horizontal
          pagingEnabled
          showsHorizontalScrollIndicator={false}
          contentOffset={{ x: page.current * width, y: 0 }}
          onMomentumScrollEnd={({ nativeEvent }) => {
            const index = Math.round(nativeEvent.contentOffset.x / width);
            if (index === page.current) return;
            page.current = index;
            onPageSelected(index);
          }}
          style={styles.pages}
        >
          {children.map((child, index) => (
            <View key={index} style={{ width, direction: isRightToLeft() ? 'rtl' : 'ltr' }}>
              {child}
            </View>
          ))}
        </ScrollView>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  pager: { flex: 1 },
  // Scroll offsets count from the left in every language.
  pages: { flex: 1, direction: 'ltr' },
});
