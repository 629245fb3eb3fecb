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

/* The interfaces between the workflow's page, the views of its questions, and the components that these share. */

/**
 * How an entry view tells the runner what it holds:
 * - an answer becomes the pending answer, which the driver confirms with "Next";
 * - no answer withdraws the pending one and never confirms, whatever the flag says;
 * - an answer with the flag is confirmed at once. Every such call counts, also right after another one;
 * - an answer with "never" is what he has begun, or left of an earlier one. "Next" does not confirm it;
 * - an answer with "proposed" is the present time that the question proposes. "Next" confirms it, but he has not entered it.
 */
export type AnswerCallback = (answer?: EntryData, confirm?: boolean | 'never' | 'proposed') => void;

interface EntryInputs<Question extends Entry> {
  question: Question;
  containerStyle?: StyleProp<ViewStyle>;
  /** What the driver has answered here: the recorded answer that he looks at, else the one that he has begun. */
  lastAnswer?: EntryData;
}

/** Text, date, choice, trailer, product, job, scan, problem, share, signature, hyperlink and table entries. */
export interface ChangeViewProps<Question extends Entry = Entry> extends EntryInputs<Question> {
  /** Whose question it is: the activity's, or that of a registration beside it. */
  actionType?: ActionType;
  onChange: AnswerCallback;
}

/** Info-message, picture, document, pallet and NFC entries. */
export interface AnswerViewProps<Question extends Entry = Entry> extends EntryInputs<Question> {
  onAnswer: AnswerCallback;
}

export interface EntryRendererProps {
  question: Entry;
  /** The answer that the driver is editing. It may belong to another entry. */
  currentFeedback?: QuestionPathFeedback;
  feedbacks?: readonly QuestionPathFeedback[];
  /** The unconfirmed answer that the driver left here last. */
  lastAnswer?: EntryData;
  style?: StyleProp<ViewStyle>;
  actionType?: ActionType;
  onAnswer: AnswerCallback;
}

/** The runner's app bar. On a phone, a header that scrolls away takes it over. */
export interface QPAppBarContextValue {
  appBar?: ReactNode;
  showAppBar: boolean;
  setShowAppBar(isShown: boolean): void;
}

/**
 * A recorded answer for a text field: of the path, of a form, or only its text. Without a text the field proposes the
 * value of the entry's buffer.
 */
type ShownFeedback =
  QuestionPathFeedback | QuestionPathFormFeedback | { entryData?: string | EntryData | undefined };

export interface AlphaNumericEntryViewProps {
  /** A text or number entry, or the entry for products or pallets whose barcode is typed. */
  question: Entry;
  onChange: AnswerCallback;
  feedback?: ShownFeedback;
  lastAnswer?: EntryData;
  containerStyle?: StyleProp<ViewStyle>;
  /** The question has the page to itself, and scrolls when the page is too low for it. */
  isPage?: boolean;
  autoFocus?: boolean;
  onFocus?: () => void;
  onBlur?: () => void;
  /** Shows only the title and the format line. */
  hideComment?: boolean;
  /** Replaces the title of the question. */
  label?: string;
  /** The caller marks mandatory fields itself. */
  customError?: boolean;
  placeholder?: string;
  isError?: (hasError: boolean) => void;
  showError?: boolean;
  /** The pallet type by which the device's scanner finds this field. */
  palletName?: string;
  /** Called when the field has grown or shrunk by a line. */
  onNewLine?: () => void;
  testID?: string;
}

/** Marks a barcode that the driver has just accepted in the dialog about unplanned products. */
export type ScanMode = 'confirm';
/** Marks a barcode that is typed for a product scan and still has to be judged. */
export type ManualScanMode = 'validateError';

export interface BarcodeScannerProps {
  /** Called when the scanner is to close. The caller hides it. */
  onCompleteScan: () => void;
  /** Called once when the scanner is first shown, if there is a camera handle. */
  takePicture: () => void;
  cameraRef?: Ref<BarcodeCameraHandle>;
  onBarcodeRead: (barcode: string, mode?: ScanMode) => void;
  /** Called with a typed barcode in continuous mode. */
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
  /** Shown in the row, and searched. */
  text: string;
}

export interface SearchableListProps<Item extends SearchableItem = SearchableItem> {
  title: string;
  items?: readonly Item[];
  /** For the default row, in place of the item's `text`. */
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
  /** Also the key of the row's download progress. */
  testID?: string;
}

export interface LinkDialogProps {
  dialogVisible: boolean;
  dialogType: 'noLink' | 'noPermission';
  dialogClose: () => void;
}

/** All other properties go to the list. */
export type QPStickyHeaderProps<ListProps extends object = Record<string, unknown>> = {
  ListComponent: ComponentType<ListProps>;
  /** Shown below the app bar. */
  header?: ReactNode;
  hideHeaderBody?: boolean;
  palletScreen?: 'PALLET' | 'SPECIAL';
  /** When this changes to a set value, the list scrolls to the end. */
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
  /** Called with the drawing as base64 PNG text. */
  onSave: (encodedImage: string) => void;
}
