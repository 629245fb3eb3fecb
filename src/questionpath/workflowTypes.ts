import type {
  ActionType,
  Entry,
  EntryData,
  InputEntry,
  QuestionPathFeedback,
  QuestionPathFormFeedback,
} from 'questionpath';
import type { ComponentType, ReactNode, Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import type { BarcodeCameraHandle } from '@/platform/barcode/barcodeCameraTypes';

/* What the workflow screens, the entry views and the components that they share give to each other. */

/**
 * How an entry view tells the runner what it holds:
 * - an answer becomes the pending answer, which the driver confirms with "Next";
 * - no answer withdraws the pending one and never confirms, whatever the flag says;
 * - an answer with the flag is confirmed at once. Every such call counts, also right after another one;
 * - an answer with "never" is what the driver has left of an earlier one. "Next" does not confirm it.
 */
export type AnswerCallback = (answer?: EntryData, confirm?: boolean | 'never') => void;

interface EntryInputs<Question extends Entry> {
  question: Question;
  containerStyle?: StyleProp<ViewStyle>;
  /** The answer that the driver is editing; it may belong to another entry. */
  feedback?: QuestionPathFeedback;
  /** How many answers the path has: with another number the same entry starts anew. */
  feedbackId?: number;
  /** What was pending when the driver last left this entry. */
  lastAnswer?: EntryData;
}

/** Text, date, choice, trailer, product, job, scan, problem, share, signature, hyperlink and table entries. */
export interface ChangeViewProps<Question extends Entry = Entry> extends EntryInputs<Question> {
  onChange: AnswerCallback;
}

/** Info-message, picture, document, pallet and NFC entries. */
export interface AnswerViewProps<Question extends Entry = Entry> extends EntryInputs<Question> {
  onAnswer: AnswerCallback;
}

export interface EntryRendererProps {
  question: Entry;
  currentFeedback?: QuestionPathFeedback;
  feedbacks?: readonly QuestionPathFeedback[];
  lastAnswer?: EntryData;
  style?: StyleProp<ViewStyle>;
  actionType?: ActionType;
  onAnswer: AnswerCallback;
}

/** The runner's app bar, which a collapsing header takes over on a phone. */
export interface QPAppBarContextValue {
  appBar?: ReactNode;
  showAppBar: boolean;
  setShowAppBar(isShown: boolean): void;
}

/**
 * A recorded answer as a text field shows it again: of the path, of a form, or only its text. Without text the
 * field proposes what the entry's buffer holds.
 */
export type ShownFeedback =
  QuestionPathFeedback | QuestionPathFormFeedback | { entryData?: string | EntryData | undefined };

export interface AlphaNumericEntryViewProps {
  /** A text or number entry, or the scan or pallet entry that a barcode is typed for. */
  question: Entry;
  onChange: AnswerCallback;
  feedback?: ShownFeedback;
  lastAnswer?: EntryData;
  containerStyle?: StyleProp<ViewStyle>;
  /** It has a page to itself, and scrolls when that is too low for it. */
  isPage?: boolean;
  autoFocus?: boolean;
  onFocus?: () => void;
  onBlur?: () => void;
  /** Only the title and the format line are drawn. */
  hideComment?: boolean;
  /** Takes the place of the question's own title. */
  label?: string;
  /** The host marks its mandatory fields itself. */
  customError?: boolean;
  placeholder?: string;
  isError?: (hasError: boolean) => void;
  showError?: boolean;
  /** The pallet that the hardware scanner finds this field by. */
  palletName?: string;
  /** The field has grown or shrunk by a line. */
  onNewLine?: () => void;
  testID?: string;
}

/** Marks a barcode that the driver has just accepted in the dialog about unplanned products. */
export type ScanMode = 'confirm';
/** Marks a barcode that is typed for a product scan and still has to be judged. */
export type ManualScanMode = 'validateError';

export interface BarcodeScannerProps {
  /** The scanner wants to close; the host hides it. */
  onCompleteScan: () => void;
  /** Called once when the scanner is first shown, if there is a camera handle. */
  takePicture: () => void;
  cameraRef?: Ref<BarcodeCameraHandle>;
  onBarcodeRead: (barcode: string, mode?: ScanMode) => void;
  /** A typed barcode, in continuous mode. */
  handleManualBarcode: (barcode: string, mode?: ManualScanMode) => void;
  continuousScan?: boolean;
  message?: string;
  exitOnSuccess?: boolean;
  question?: Entry;
  onChange?: AnswerCallback;
  manualEntryTitle?: string;
  showButtonGroup?: boolean;
  clearMessage?: () => void;
}

export interface ManualBarcodeEntrySheetProps {
  open: boolean;
  onClose: () => void;
  onAccept: () => void;
  onChange?: AnswerCallback;
  question?: Entry;
  dialogTitle?: string;
  showButtonGroup?: boolean;
}

export interface SetScanDialogProps {
  open: boolean;
  onClose: () => void;
  onAccept: () => void;
  onDismiss: () => void;
  message: string;
  /** The name of the `UnplannedProductOption` in force. */
  scanConfig?: string;
}

export interface CameraTimeoutDialogProps {
  open: boolean;
  onClose: () => void;
  onCancel: () => void;
  onOpenCamera: () => void;
}

export interface SearchableItem {
  key: number | string;
  /** What the row shows and the search looks in. */
  text: string;
}

export interface SearchableListProps<Item extends SearchableItem = SearchableItem> {
  title: string;
  items?: readonly Item[];
  /** For the default row; without it the row shows the item's `text`. */
  getItemText?: (item: Item) => string;
  /** The key of the marked item. */
  selectedItem?: Item['key'];
  onItemSelected: (item: Item) => void;
  renderItem?: (item: Item) => ReactNode;
  containerStyle?: StyleProp<ViewStyle>;
}

export interface CommentWithAddButtonProps {
  question: InputEntry;
  feedback?: ShownFeedback;
  onChange: AnswerCallback;
  hideComment?: boolean;
  placeHolder?: string;
  addButton: {
    addButtonText: string;
    addButtonIcon?: string;
    isIcomoon: boolean;
    addButtonPress: () => void;
  };
}

export type LinkIcon = 'launch' | 'phone' | 'download' | 'inProgress' | 'done' | 'share';

export interface HyperlinkItemProps {
  leftIcon: LinkIcon;
  content: string;
  rightIcon?: string;
  itemAction: () => void;
  /** Also names the row's download progress. */
  testID?: string;
}

export interface LinkDialogProps {
  dialogVisible: boolean;
  dialogType: 'noLink' | 'noPermission';
  dialogClose: () => void;
}

/** Everything that is not named here goes on to the list. */
export type QPStickyHeaderProps<ListProps extends object = Record<string, unknown>> = {
  ListComponent: ComponentType<ListProps>;
  /** Stands below the app bar. */
  header?: ReactNode;
  hideHeaderBody?: boolean;
  palletScreen?: 'PALLET' | 'SPECIAL';
  /** Scrolls to the end whenever it changes to a set value. */
  onNewLine?: number;
  scrollToIndex?: number;
} & ListProps;

interface DialogButton {
  onPress: () => void;
  buttonText: string;
}

export interface ConfirmDialogProps {
  open: boolean;
  title: string;
  description?: string;
  buttons: { action: DialogButton; altAction: DialogButton };
  onClose?: (isOpen: false) => void;
}

export interface CloseWorkflowDialogProps {
  open: boolean;
  onClose?: (isOpen: false) => void;
  onSave?: () => void;
  onDismiss?: () => void;
}

export interface SignaturePadProps {
  title: string;
  onBack: () => void;
  /** Gets the drawing as base64 PNG text. */
  onSave: (encodedImage: string) => void;
}
