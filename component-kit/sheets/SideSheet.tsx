/*
 * Shows a panel at the start or the end of the main content and slides it by changing one animated
 * offset. The parent's `isOpen`, a press on the handle and a released drag all end in `move`,
 * which sets the state first and then animates. The effect that watches this state reports it to
 * the parent. A sheet at the end needs the measured width of the container for its position, so it
 * stays transparent until the first layout. Left and right swap where texts run from right to
 * left, and the offsets and drag directions follow.
 */
import { type ReactNode, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import {
  Animated,
  type LayoutChangeEvent,
  Pressable,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import { Typography } from '../basics/Typography';
import { useTranslate } from '../i18n/TranslateContext';
import { Icon } from '../icons/Icon';
import { isRightToLeft } from '../layout/isRightToLeft';
import { nativeDriver } from '../layout/nativeDriver';
import { useTheme } from '../themes/useTheme';
import { TouchArea } from '../touch/TouchArea';
import { touchMargin } from '../touch/touchMargin';
import { controlNames } from '../utils/controlNames';
import type { ElementNames } from '../utils/elementNames';
import { elementNames } from '../utils/elementNames';
import { useDrag } from './useDrag';

export interface SideSheetProps extends ElementNames {
  /** The main content below the sheet. */
  children?: ReactNode;
  /** The content of the sheet. */
  component: ReactNode;
  /**
   * Also the way between open and closed, at either side.
   */
  openMenuWidth: number;
  placement?: 'start' | 'end';
  /**
   * A wish that is followed when it changes. The driver can move the sheet away from it, and
   * rendering again with the same value does not bring it back.
   */
  isOpen?: boolean;
  handleVisible?: boolean;
  /** With any text, the handle shows "Show List" while the sheet is closed. */
  handleLabel?: string;
  onOpen?: () => void;
  onClose?: () => void;
  containerStyle?: StyleProp<ViewStyle>;
  sheetContainerStyle?: StyleProp<ViewStyle>;
  contentContainerStyle?: StyleProp<ViewStyle>;
  handleContainerStyle?: StyleProp<ViewStyle>;
  handlePressableStyle?: StyleProp<ViewStyle>;
}

/** The width of the handle at the end of the screen. */
const handleWidth = 49;
const handleSide = 40;

/** A panel that slides over the main content from the side. If the driver moves it, `onOpen` or `onClose` is called. */
export function SideSheet({
  children,
  component,
  openMenuWidth,
  placement = 'start',
  isOpen = true,
  handleVisible = true,
  handleLabel,
  onOpen,
  onClose,
  containerStyle,
  sheetContainerStyle,
  contentContainerStyle,
  handleContainerStyle,
  handlePressableStyle,
  ...names
}: SideSheetProps) {
  const theme = useTheme();
  const styles = theme.SideSheet;
  const t = useTranslate();
  const isAtEnd = placement === 'end';
  // True for a start sheet in left-to-right layouts and for an end sheet in right-to-left ones.
  const isAtLeft = isAtEnd === isRightToLeft();

  const [measuredWidth, setMeasuredWidth] = useState<number>();
  // The 200 only stands in until the first layout. A sheet at the start does not use the measured
  // width.
  const offsets = sheetOffsets(isAtEnd, openMenuWidth, measuredWidth ?? 200);
  const sheet = useSlidingSheet(isOpen, offsets);

  const tell = useEffectEvent((open: boolean) => (open ? onOpen : onClose)?.());
  // Runs after mounting too, so the parent is told the initial state. A later report comes when a
  // slide begins, not when it ends.
  useEffect(() => tell(sheet.isOpen), [sheet.isOpen]);

  const opacity = useFadeIn(isAtEnd && measuredWidth !== undefined);
  // Leaves room for the handle, which stays in view at the edge while the sheet is closed.
  const measure = ({ nativeEvent }: LayoutChangeEvent) =>
    setMeasuredWidth(nativeEvent.layout.width - (handleVisible ? handleWidth : 0));

  const dragHandlers = useDrag('dx', {
    onMove: sheet.drag,
    onRelease: (distance) => {
      // For a start sheet 300 wide the limit is 50 points, so 40 returns to the old side and 120
      // changes it.
      const isFar = Math.abs(distance) > Math.abs(offsets.closed) / 6;
      // A left sheet closes leftwards and a right one opens leftwards. With -120 at the left,
      // `true !== true` gives false, so the sheet closes.
      if (isFar) sheet.move(distance < 0 !== isAtLeft, 300);
      else sheet.move(sheet.isOpen, 100);
    },
    // A drag has marked the sheet as moving, and only the end of a slide or a new placement clears
    // that. So a cancelled drag needs a `move` as well.
    onCancel: () => sheet.move(sheet.isOpen, 100),
  });

  const showsLabel = Boolean(handleLabel) && !sheet.isOpen;
  const handle = handleVisible && (
    <View style={[ownStyles.handle, isAtEnd && ownStyles.handleAtEnd]}>
      <View
        {...dragHandlers}
        style={[styles.handleContainerStyle, isAtEnd && ownStyles.flushHandle, handleContainerStyle]}
      >
        <Pressable
          {...controlNames({ testID: 'sideSheetHandle' }, showsLabel)}
          role="button"
          aria-expanded={sheet.isOpen}
          android_ripple={{ color: theme.colors.palette.primary.activeOutlined }}
          hitSlop={touchMargin({ width: handleSide, height: handleSide })}
          onPress={() => sheet.move(!sheet.isOpen, 500)}
          style={[styles.handlePressableStyle(theme), handlePressableStyle]}
        >
          <TouchArea />
          <Icon fontSize="large" color={theme.colors.tokens.primaryAction.default} style={styles.iconStyle}>
            {sheet.isOpen === isAtLeft ? 'keyboard-arrow-left' : 'keyboard-arrow-right'}
          </Icon>
          {showsLabel && (
            <Typography variant="button" numberOfLines={1} style={styles.handleLabelStyle(theme)}>
              {t('component_lib.side_sheet.show_list', 'Show List')}
            </Typography>
          )}
        </Pressable>
      </View>
    </View>
  );

  return (
    <View
      {...elementNames(names)}
      onLayout={isAtEnd ? measure : undefined}
      style={[styles.containerStyle, containerStyle]}
    >
      {children}
      <Animated.View
        style={[
          ownStyles.sheet,
          styles.sheetContainerStyle(placement, sheet.offset, opacity),
          sheetContainerStyle,
        ]}
      >
        {isAtEnd && handle}
        <View style={[styles.contentContainerStyle(theme, openMenuWidth), contentContainerStyle]}>
          {/* While the sheet is closed, neither the keyboard nor a screen reader must reach its content. */}
          <View style={sheet.isAway ? ownStyles.away : ownStyles.content}>{component}</View>
        </View>
        {!isAtEnd && handle}
      </Animated.View>
    </View>
  );
}

/** The distances of the open and the closed sheet from the start of the main content. Negative to the left. */
function sheetOffsets(isAtEnd: boolean, width: number, measuredWidth: number) {
  const direction = isRightToLeft() ? -1 : 1;
  // With a container 800 wide and a visible handle, 751 is measured. An end sheet 300 wide is then
  // closed at 751 and open at 451, or at -751 and -451 from right to left.
  return isAtEnd
    ? { closed: direction * measuredWidth, open: direction * (measuredWidth - width) }
    : { closed: direction * -width, open: 0 };
}

/**
 * Keeps the state, the offset and whether the sheet is under way. `isOpen` names the side it rests
 * on or slides to, and it does not change during a drag.
 */
function useSlidingSheet(wantsOpen: boolean, offsets: { closed: number; open: number }) {
  const [isOpen, setIsOpen] = useState(wantsOpen);
  const [isMoving, setIsMoving] = useState(false);
  const offsetOf = (open: boolean) => (open ? offsets.open : offsets.closed);
  const offset = useRef(new Animated.Value(offsetOf(wantsOpen))).current;

  const move = (open: boolean, duration: number) => {
    setIsOpen(open);
    setIsMoving(true);
    Animated.timing(offset, { toValue: offsetOf(open), duration, useNativeDriver: nativeDriver }).start(
      ({ finished }) => finished && setIsMoving(false),
    );
  };

  const drag = (distance: number) => {
    const candidate = offsetOf(isOpen) + distance;
    // The closed offset is the smaller one at the left and the larger one at the right, so the two
    // are sorted first.
    const [least, most] = [offsets.closed, offsets.open].sort((a, b) => a - b);
    // A position out of range is skipped, not clamped: an open left sheet dragged 40 to the right
    // stays where it was.
    if (candidate < Number(least) || candidate > Number(most)) return;
    setIsMoving(true);
    offset.setValue(candidate);
  };

  // Jumps without a slide when the width, the layout or the direction changes. `setValue` stops a
  // running slide, whose callback then leaves the mark alone, so it is cleared here.
  const place = useEffectEvent((position: { closed: number; open: number }) => {
    offset.setValue(isOpen ? position.open : position.closed);
    setIsMoving(false);
  });
  const { closed, open } = offsets;
  // The object is new in every render, so the effect depends on its two numbers. As a layout
  // effect it runs before the browser or phone paints the old position.
  useLayoutEffect(() => place({ closed, open }), [closed, open]);

  const follow = useEffectEvent((wish: boolean) => move(wish, 500));
  useEffect(() => follow(wantsOpen), [wantsOpen]);

  // Content is hidden only at rest on the closed side, so it remains visible while it slides out
  // or is dragged in.
  return { isOpen, isAway: !isOpen && !isMoving, offset, move, drag };
}

/** Hides a sheet at the end until its position is known. */
function useFadeIn(isReady: boolean) {
  const opacity = useRef(new Animated.Value(0)).current;
  useEffect(() => {
    if (!isReady) return;
    const fade = Animated.timing(opacity, { toValue: 100, duration: 2000, useNativeDriver: nativeDriver });
    fade.start();
    return () => fade.stop();
  }, [isReady, opacity]);
  return opacity;
}

/**
 * `handleAtEnd` has to keep the width that `measure` subtracts, or the closed sheet would show too
 * much or too little.
 */
const ownStyles = StyleSheet.create({
  // The sheet is as high as the main content, which can still be touched beside the handle.
  sheet: { start: 0, pointerEvents: 'box-none' },
  content: { flex: 1 },
  away: { display: 'none' },
  handle: { pointerEvents: 'box-none' },
  handleAtEnd: { width: handleWidth, flexDirection: 'row-reverse' },
  flushHandle: { marginLeft: 0, marginRight: 0, flexShrink: 0 },
});
