import { nativeDriver } from 'component-kit/layout/nativeDriver';
import { useTheme } from 'component-kit/themes/useTheme';
import {
  type ComponentType,
  createContext,
  type ReactNode,
  type Ref,
  useContext,
  useEffect,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { Animated, ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { deviceTypes } from '@/core/constants/appConstants';
import type { RootState } from '@/core/store/storeTypes';
import type { QPAppBarContextValue, QPStickyHeaderProps } from '@/questionpath/workflowTypes';
import { entryMargin } from '../QuestionPathFrame';

/** The default is for lists outside the runner, where there is no app bar. */
export const QPAppBarContext = createContext<QPAppBarContextValue>({
  showAppBar: false,
  setShowAppBar: () => undefined,
});

const headerHeights = { phone: 96, tablet: 65 };
/** The height of the header on screen, which is how far it can move away. */
export let STICKY_HEADER_HEIGHT_QP = headerHeights.phone;
export const STICKY_HEADER_HEIGHT_PALLET = 60;
/** Room above the list's first row until the header has been measured. */
const palletMargin = 120;

/** The methods by which the header scrolls a list. Not every list has them all. */
interface ScrollingList {
  scrollToEnd?: (options: { animated: boolean }) => void;
  scrollToOffset?: (options: { offset: number; animated: boolean }) => void;
  scrollToIndex?: (options: { index: number; viewPosition: number; animated: boolean }) => void;
}

interface ListProps {
  children?: ReactNode;
  data?: readonly unknown[];
  contentContainerStyle?: StyleProp<ViewStyle>;
}

/**
 * A long list below a header. The header goes away while the driver scrolls down and comes back as soon as he scrolls
 * up. On a phone the runner's app bar moves with it.
 */
export function QPStickyHeader<Props extends object>({
  ListComponent,
  header,
  hideHeaderBody = false,
  palletScreen,
  onNewLine,
  scrollToIndex,
  ...listProps
}: QPStickyHeaderProps<Props>) {
  const { children, data, contentContainerStyle } = listProps as ListProps;
  const isPhone = useSelector(({ device }: RootState) => device.deviceType !== deviceTypes.tablet);
  const appBar = useAppBar(isPhone);
  const list = useRef<ScrollingList>(null);
  const [measuredHeight, setMeasuredHeight] = useState<number>();
  const { translateY, onScroll } = useHeaderMove(isPhone, palletScreen !== undefined);
  const AnimatedList = useMemo(
    () => Animated.createAnimatedComponent(ListComponent as ComponentType<{ ref?: Ref<ScrollingList> }>),
    [ListComponent],
  );
  useScrolling(list, { onNewLine, scrollToIndex, hasRows: Boolean(data?.length) });

  const height = headerHeights[isPhone ? 'phone' : 'tablet'];
  useLayoutEffect(() => {
    STICKY_HEADER_HEIGHT_QP = height;
  }, [height]);
  const startMargin = palletScreen ? palletMargin : height * (hideHeaderBody ? 1 : 1.5);
  const sides = isPhone && { paddingHorizontal: entryMargin };

  // Before the keyboard opens.
  const [areaHeight, setAreaHeight] = useState(0);
  const [bodyHeight, setBodyHeight] = useState(0);
  // A long question would cover all answers, so it scrolls with them.
  const isInList = areaHeight > 0 && bodyHeight > areaHeight / 2;
  const body = header && (
    <View style={!isInList && sides} onLayout={({ nativeEvent }) => setBodyHeight(nativeEvent.layout.height)}>
      {header}
    </View>
  );
  const bodyInList = isInList && body;
  const content =
    (ListComponent as unknown) === ScrollView
      ? {
          children: (
            <>
              {bodyInList}
              {children}
            </>
          ),
        }
      : bodyInList && { ListHeaderComponent: bodyInList };

  return (
    <View
      style={[styles.area, isPhone && styles.edgeToEdge]}
      onLayout={({ nativeEvent }) => setAreaHeight((first) => first || nativeEvent.layout.height)}
    >
      <AnimatedList
        {...listProps}
        {...content}
        ref={list}
        style={styles.list}
        contentContainerStyle={[
          contentContainerStyle,
          styles.content,
          sides,
          { paddingTop: measuredHeight ?? startMargin },
        ]}
        keyboardShouldPersistTaps="handled"
        scrollEventThrottle={10}
        onScroll={onScroll}
        onScrollToIndexFailed={(failure: { index: number; averageItemLength: number }) =>
          scrollToUnmeasuredRow(list.current, failure)
        }
      />
      <HeaderBox translateY={translateY} onHeight={setMeasuredHeight}>
        {appBar}
        {!isInList && body}
      </HeaderBox>
    </View>
  );
}

interface HeaderBoxProps {
  translateY: Animated.AnimatedInterpolation<number>;
  onHeight: (height: number) => void;
  children: ReactNode;
}

function HeaderBox({ translateY, onHeight, children }: HeaderBoxProps) {
  const { paper } = useTheme().colors.palette.background;
  return (
    <Animated.View
      testID="stickyHeader"
      onLayout={({ nativeEvent }) => onHeight(nativeEvent.layout.height)}
      style={[styles.header, { backgroundColor: paper, transform: [{ translateY }] }]}
    >
      {children}
    </Animated.View>
  );
}

/** On a phone the header contains the runner's app bar for as long as it is shown. */
function useAppBar(isPhone: boolean): ReactNode {
  const { appBar, showAppBar, setShowAppBar } = useContext(QPAppBarContext);
  // Runs at every change of `showAppBar`, because the runner shows its own bar again at each new question.
  useLayoutEffect(() => {
    if (showAppBar === isPhone) setShowAppBar(!isPhone);
  }, [showAppBar, isPhone, setShowAppBar]);
  useLayoutEffect(() => () => setShowAppBar(true), [setShowAppBar]);
  return isPhone && appBar;
}

function useHeaderMove(isPhone: boolean, isPalletScreen: boolean) {
  const isAlertShown = useSelector(
    ({ config, setScan }: RootState) =>
      config.general.scannerZebraOrMoto === 'Available' && setScan.showAlert,
  );
  const [offset] = useState(() => new Animated.Value(0));
  const height = isPalletScreen ? STICKY_HEADER_HEIGHT_PALLET : headerHeights[isPhone ? 'phone' : 'tablet'];
  const scrolled = getScrolledPart(height, { isPhone, isPalletScreen, isAlertShown });

  return useMemo(() => {
    // A list that is pulled beyond its start must not move the header when it springs back.
    const fromStart = offset.interpolate({
      inputRange: [0, 1],
      outputRange: [0, 1],
      extrapolateLeft: 'clamp',
    });
    return {
      translateY: Animated.diffClamp(fromStart, 0, height).interpolate({
        inputRange: [0, scrolled],
        outputRange: [0, -height / 2],
      }),
      onScroll: Animated.event([{ nativeEvent: { contentOffset: { y: offset } } }], {
        useNativeDriver: nativeDriver,
      }),
    };
  }, [offset, height, scrolled]);
}

interface Situation {
  isPhone: boolean;
  isPalletScreen: boolean;
  isAlertShown: boolean;
}

/** How far the list is scrolled when half of the header has gone. */
function getScrolledPart(height: number, { isPhone, isPalletScreen, isAlertShown }: Situation): number {
  if (isAlertShown) return height / 2 + 32;
  if (isPalletScreen) return isPhone ? height / 1.9 : height / 0.5;
  return isPhone ? height / 2 : height;
}

interface Scrolling {
  onNewLine?: number;
  scrollToIndex?: number;
  hasRows: boolean;
}

function useScrolling(
  list: { current: ScrollingList | null },
  { onNewLine, scrollToIndex, hasRows }: Scrolling,
) {
  const isFound = useSelector(({ setScan }: RootState) => setScan.SearchPallet?.index !== undefined);

  useEffect(() => {
    if (onNewLine) list.current?.scrollToEnd?.({ animated: true });
  }, [list, onNewLine]);

  useEffect(() => {
    if (!isFound || !hasRows || scrollToIndex === undefined) return;
    list.current?.scrollToIndex?.({ index: scrollToIndex, viewPosition: 0.7, animated: true });
  }, [list, isFound, hasRows, scrollToIndex]);
}

function scrollToUnmeasuredRow(
  list: ScrollingList | null,
  { index, averageItemLength }: { index: number; averageItemLength: number },
): void {
  setTimeout(() => {
    list?.scrollToOffset?.({ offset: averageItemLength * index, animated: false });
    list?.scrollToIndex?.({ index, viewPosition: 0.5, animated: false });
  });
}

const styles = StyleSheet.create({
  area: { flex: 1, overflow: 'hidden' },
  edgeToEdge: { margin: -entryMargin },
  list: { flex: 1 },
  content: { paddingBottom: entryMargin },
  header: { position: 'absolute', top: 0, left: 0, right: 0 },
});
