import type { DimensionValue } from 'react-native';
import type { ElementNames } from '../utils/elementNames';
import { type SheetChoice, SheetChoices, type SheetChoicesProps } from './SheetChoices';
import { SheetHeader } from './SheetHeader';
import { SheetProgress, type SheetValue } from './SheetProgress';
import { type SheetRow, SheetRows } from './SheetRows';
import { SlidingPanel } from './SlidingPanel';

export interface AnimatedBottomSheetProps extends ElementNames, Omit<SheetChoicesProps, 'choices'> {
  /**
   * "Standard": rows about one activity, on the map of its page. "PatternBottomSheet": a filter.
   * "BSWithCircularProgress", "BSWithAdvancedCircularProgress" and "BSWithDescriptionCircularProgress": a value with
   * its ring.
   */
  variant?: string;
  open?: boolean;
  /** Called for the close button, a touch outside, a drag down and the back key. The caller has to close the sheet. */
  onClose?: () => void;
  title?: string;
  subTitle?: string;
  /** The rows or choices. The variants with a ring use `selectedObject`. */
  menuItemList?: readonly SheetRow[] | Readonly<Record<string, SheetChoice>> | SheetValue;
  actionButtonText?: string;
  onActionPress?: () => void;
  selectedObject?: SheetValue;
  onComplete?: () => void;
  isFocused?: boolean;
  showDivider?: boolean;
  initialHeight?: DimensionValue;
  maxHeight?: DimensionValue;
}

export function AnimatedBottomSheet({
  variant = 'Standard',
  open = false,
  onClose,
  title,
  subTitle,
  menuItemList,
  actionButtonText,
  onActionPress,
  selectedObject = {},
  onComplete,
  isFocused,
  showDivider,
  initialHeight,
  maxHeight,
  testID,
  accessibilityLabel,
  ...choicesProps
}: AnimatedBottomSheetProps) {
  const header = <SheetHeader {...{ variant, title, subTitle, actionButtonText, onActionPress, onClose }} />;
  return (
    <SlidingPanel
      {...{ open, onClose, initialHeight, maxHeight, header, testID, accessibilityLabel }}
      inPage={variant === 'Standard'}
    >
      {variant === 'PatternBottomSheet' ? (
        <SheetChoices {...choicesProps} choices={(menuItemList ?? []) as SheetChoicesProps['choices']} />
      ) : variant.endsWith('CircularProgress') ? (
        <SheetProgress {...{ variant, onComplete, isFocused, showDivider }} value={selectedObject} />
      ) : (
        <SheetRows rows={(menuItemList ?? []) as readonly SheetRow[]} />
      )}
    </SlidingPanel>
  );
}
