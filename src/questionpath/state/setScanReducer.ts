/*
 * Keeps the products of the running scan entry and what the screen has to tell or ask about them.
 * A scanned barcode passes through `scan`, which looks it up with `findScanned` and then marks,
 * adds, refuses or asks. Removing, undoing and marking by hand look up with `findRecord` instead,
 * which can also use the planning id. Both ways change a product through `markRecord`, which
 * compares by reference, so a record has to come from the same state that is being changed.
 * Messages are translated when they are set and stored as finished text.
 */
import type { UnknownAction } from 'redux';
import type { ScanProductFound } from '@/core/configuration/options/configurationOptions';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { i18n } from '@/core/startup/i18n';
import { questionPathActionTypes } from './questionPathAction';

export const setScanActionTypes = {
  scanBarcode: 'QP_SCAN_BARCODE',
  undoneBarcode: 'QP_UNDONE_BARCODE',
  removeBarcode: 'QP_REMOVE_BARCODE',
  toDoToDone: 'QP_TODO_TO_DONE',
  clearMessage: 'QP_CLEAR_MESSAGE',
  loadAllProducts: 'LOAD_ALL_PRODUCTS',
  updateMessage: 'UPDATE_MESSAGE',
  addUnplannedId: 'ADD_UNPLANNED_ID',
  resetErrorMessage: 'RESET_ERROR_MESSAGE',
  setAlertVisible: 'SET_ALERT_VISIBLE',
  updateSearchPallet: 'SEARCH_PALLET_UPDATE',
  /** `manualEntryVisible` and `manualBarcodeValue` change the `barcodeScanner` slice as well. */
  manualEntryVisible: 'MANUAL_ENTRY_VISIBLE',
  manualBarcodeValue: 'MANUAL_BARCODE_VALUE',
} as const;

/** A product in the running scan entry. A product that the reducer adds has only the first two fields. */
export interface ScanRecord {
  /** The display text of the product, which a scanned barcode has to equal. */
  barcode: string;
  /** False for a product that the driver added. */
  isPlanned: boolean;
  desc?: string;
  /**
   * Missing counts as still to be scanned.
   */
  completed?: boolean;
  planningId?: number;
  /** 1 while shown, 0 after the driver removed it. */
  shownToUser?: number;
}

/** The stored row of a product that the driver added. */
export interface UnplannedItem {
  PlanningId: number;
  [field: string]: unknown;
}

/** The pallet type that a search has found. */
export interface SearchPallet {
  /** Its position among the rows. */
  index?: number;
  name?: string;
  zebraScanned?: boolean;
}

export interface SetScanState {
  barcodes: readonly ScanRecord[];
  /** The result of the last scan. Empty when there is nothing to say. */
  message: string;
  hasError: boolean;
  /** Asks the driver to confirm an unplanned barcode. */
  showConfirm: boolean;
  /** Tells the driver that unplanned barcodes are not allowed. */
  showAlert: boolean;
  manualEntryVisible: boolean;
  manualBarcodeValue?: string;
  /**
   * Only the latest row is kept; the next one replaces it.
   */
  unPlannedItem?: UnplannedItem;
  SearchPallet?: SearchPallet;
}

interface BarcodePayload {
  barcode: string;
  /** Tells apart products with the same text. Without it, the first of them is meant. */
  planningId?: number;
}

/**
 * The `type` field tells the members apart, so each case of the reducer sees its own payload.
 */
type SetScanAction =
  | { type: typeof questionPathActionTypes.finishedQp | typeof questionPathActionTypes.canceledQp }
  | {
      type: typeof setScanActionTypes.scanBarcode;
      payload: {
        barcode?: string;
        confirmRequired?: boolean;
        unplannedAllowed?: boolean;
        manualScan?: boolean | string;
      };
    }
  | { type: typeof setScanActionTypes.undoneBarcode; payload: BarcodePayload }
  | {
      type: typeof setScanActionTypes.removeBarcode;
      /**
       * A 'completed' product goes back to those to be scanned, while an 'unplanned' one leaves
       * the list.
       */
      payload: BarcodePayload & { type: 'completed' | 'unplanned' };
    }
  | { type: typeof setScanActionTypes.toDoToDone; payload: BarcodePayload }
  | { type: typeof setScanActionTypes.clearMessage }
  | { type: typeof setScanActionTypes.loadAllProducts; payload: { loadAllProducts: readonly ScanRecord[] } }
  | {
      type: typeof setScanActionTypes.updateMessage;
      payload: { itemFound: keyof typeof ScanProductFound; barcode: string };
    }
  | { type: typeof setScanActionTypes.addUnplannedId; payload: UnplannedItem }
  | { type: typeof setScanActionTypes.resetErrorMessage }
  | { type: typeof setScanActionTypes.setAlertVisible; payload: { showAlertVisible: boolean } }
  | { type: typeof setScanActionTypes.updateSearchPallet; payload?: SearchPallet }
  | { type: typeof setScanActionTypes.manualEntryVisible; payload: { manualEntryVisible: boolean } }
  | { type: typeof setScanActionTypes.manualBarcodeValue; payload: { manualBarcodeValue?: string } };

/**
 * Taken from the union, so the payload of `scan` cannot drift from that of its action.
 */
type ScanPayload = Extract<SetScanAction, { type: typeof setScanActionTypes.scanBarcode }>['payload'];

const setScanStartState: SetScanState = {
  barcodes: [],
  message: '',
  hasError: false,
  showConfirm: false,
  showAlert: false,
  manualEntryVisible: false,
  SearchPallet: {},
};

export function setScanReducer(
  state: SetScanState | undefined = setScanStartState,
  unknownAction: UnknownAction,
): SetScanState {
  const action = unknownAction as SetScanAction;
  switch (action.type) {
    case setScanActionTypes.scanBarcode: {
      const scanned = scan(state, action.payload);
      const { hasError, showConfirm, barcodes } = scanned;
      // The log gets the flags and the number of products, not the barcode or the message.
      const outcome = { hasError, showConfirm, count: barcodes.length };
      logger.info(LogFeatures.QUESTIONPATH, 'SetScanEntry | reducer | ', outcome);
      return scanned;
    }
    case setScanActionTypes.undoneBarcode: {
      // The counterpart of both removals: a planned product is still in the list and is marked
      // done again, while an added one was dropped and has to be appended anew.
      const record = findRecord(state, action.payload);
      return record
        ? markRecord(state, record, true)
        : { ...state, barcodes: [...state.barcodes, { barcode: action.payload.barcode, isPlanned: false }] };
    }
    case setScanActionTypes.removeBarcode: {
      const record = findRecord(state, action.payload);
      if (action.payload.type === 'completed') return markRecord(state, record, false);
      // Compares records and not texts, so another product with the same barcode stays. Without a
      // match nothing is dropped.
      return { ...state, barcodes: state.barcodes.filter((other) => other !== record) };
    }
    case setScanActionTypes.toDoToDone:
      return markRecord(state, findRecord(state, action.payload), true);
    case questionPathActionTypes.finishedQp:
    case questionPathActionTypes.canceledQp:
      // For an activity that goes on, the forms restore the products that are done.
      return { ...state, barcodes: [] };
    case setScanActionTypes.clearMessage:
      // Leaves `showAlert` alone; an open alert is closed through `setAlertVisible` or by a later
      // scan result that resets it.
      return { ...state, hasError: false, message: '', showConfirm: false };
    case setScanActionTypes.loadAllProducts:
      // Replaces the whole list, so products that the driver added stay only if the new list
      // contains them.
      return { ...state, barcodes: action.payload.loadAllProducts };
    case setScanActionTypes.updateMessage:
      return { ...state, ...judgeTyped(action.payload.itemFound, action.payload.barcode), hasError: true };
    case setScanActionTypes.addUnplannedId:
      return { ...state, unPlannedItem: action.payload };
    case setScanActionTypes.resetErrorMessage:
      // Unlike `clearMessage`, this keeps `showConfirm`, so an open question stays open.
      return { ...state, message: '', hasError: false };
    case setScanActionTypes.setAlertVisible:
      return { ...state, showAlert: action.payload.showAlertVisible };
    case setScanActionTypes.updateSearchPallet:
      // Replaces the former result as a whole; an action without payload leaves `undefined`.
      return { ...state, SearchPallet: action.payload };
    case setScanActionTypes.manualEntryVisible:
      return { ...state, manualEntryVisible: action.payload.manualEntryVisible };
    case setScanActionTypes.manualBarcodeValue:
      return { ...state, manualBarcodeValue: action.payload.manualBarcodeValue };
    default:
      return state;
  }
}

/**
 * Decides what a scanned barcode means. The order of the checks matters: products in the list come
 * first, whatever the options say, then the empty barcode, and only then the rules for unplanned
 * ones. The options therefore never block a planned product.
 */
function scan(state: SetScanState, payload: ScanPayload): SetScanState {
  const { barcode = '', confirmRequired = false, unplannedAllowed, manualScan } = payload;
  const refuse = (message: string): SetScanState => ({ ...state, message, hasError: true, showAlert: false });

  const found = findScanned(state.barcodes, barcode);
  // An added product has no `completed` field. Without this check, its second scan would pass for
  // a first one and mark it done.
  if (found && !found.isPlanned) return refuse(texts.barcodeUnplannedScanDuplicate(barcode));
  // `findScanned` prefers an open product, so none with this barcode is left to scan. With two
  // planned products 'A', the first two scans succeed and the third is refused here.
  if (found?.completed) {
    // Only this exact string selects the text for typed barcodes.
    const isTyped = manualScan === 'manualScan';
    return refuse((isTyped ? texts.manualBarcodeScanDuplicate : texts.barcodeScanDuplicate)(barcode));
  }
  if (found) {
    const done = markRecord(state, found, true);
    return { ...done, message: texts.barcodeScanSuccessful(barcode), showAlert: false };
  }
  // A missing barcode has become an empty one above. Without this line it could be added as an
  // unplanned product.
  if (!barcode) return refuse(texts.emptyBarcode(barcode));
  // A missing option counts as not allowed.
  if (!unplannedAllowed) {
    const message = texts.barcodeUnplannedNotAllowed(barcode);
    // Opens one of the two, never both: the dialog when `confirmRequired` is true, otherwise the
    // alert.
    return { ...state, message, hasError: true, showAlert: !confirmRequired, showConfirm: confirmRequired };
  }
  // When the driver has confirmed, the barcode comes again without `confirmRequired`.
  if (confirmRequired) {
    // The list is unchanged so far; the product is added only when the barcode comes again.
    return { ...state, message: texts.unplannedBarcodeConfirmMessage(barcode), showConfirm: true };
  }
  return {
    ...state,
    barcodes: [...state.barcodes, { barcode, isPlanned: false }],
    message: texts.unplannedBarcodeAddSuccessful(barcode),
    hasError: false,
    showAlert: false,
    showConfirm: false,
  };
}

/** The message about a typed barcode that is refused. */
function judgeTyped(itemFound: keyof typeof ScanProductFound, barcode: string): Partial<SetScanState> {
  switch (itemFound) {
    case 'PlannedItem':
      return { message: texts.manualBarcodeScanDuplicate(barcode) };
    case 'UnPlannedItem':
      return { message: texts.manualUnplannedBarcodeDuplicate(barcode), showAlert: false };
    case 'NotFound':
      return { message: texts.manualBarcodeUnplannedNotAllowed(barcode), showAlert: true };
    // Any other result keeps the message and the alert as they are.
    default:
      return {};
  }
}

/** The product with this barcode, if possible one that is still to be scanned. */
export function findScanned(records: readonly ScanRecord[], barcode: string): ScanRecord | undefined {
  // For 'A' done, 'A' open and 'A' open, the second record is returned. Once all three are done it
  // is the first, which tells the caller that the barcode is a duplicate.
  const alike = records.filter((record) => record.barcode === barcode);
  return alike.find(({ isPlanned, completed }) => isPlanned && !completed) ?? alike[0];
}

/**
 * Looks up by text first and uses the planning id only to choose among equal texts. With ids 1 and
 * 2 under 'A', id 2 gives the second record, and an unknown id 9 falls back to the first. Without
 * an id, a record that has none itself goes before the others. The result is undefined only when
 * no text matches.
 */
function findRecord(
  { barcodes }: SetScanState,
  { barcode, planningId }: BarcodePayload,
): ScanRecord | undefined {
  const alike = barcodes.filter((record) => record.barcode === barcode);
  return alike.find((record) => record.planningId === planningId) ?? alike[0];
}

/**
 * Changes the one record that is the same object as `record`, so equal barcodes beside it keep
 * their mark. With undefined nothing matches and the products stay as they were.
 */
function markRecord(state: SetScanState, record: ScanRecord | undefined, completed: boolean): SetScanState {
  return {
    ...state,
    barcodes: state.barcodes.map((other) => (other === record ? { ...other, completed } : other)),
  };
}

/**
 * The English text is the default for a key without translation. The barcode is passed each time,
 * also to texts that have no place for it, so that all of them can be called alike.
 */
const text = (key: string, english: string) => (barcode: string) =>
  i18n.t(`planningPage.workflow.setScanPage.${key}`, english, { barcode });

const texts = {
  barcodeScanSuccessful: text('barcodeScanSuccessful', 'Barcode {{barcode}} is scanned'),
  barcodeScanDuplicate: text('barcodeScanDuplicate', 'Barcode {{barcode}} is already scanned'),
  manualBarcodeScanDuplicate: text('manualBarcodeScanDuplicate', 'This barcode is already scanned'),
  barcodeUnplannedScanDuplicate: text(
    'barcodeUnplannedScanDuplicate',
    'Unplanned barcode {{barcode}} is already added',
  ),
  manualUnplannedBarcodeDuplicate: text(
    'manualUnplannedBarcodeDuplicate',
    'This unplanned barcode is already added',
  ),
  unplannedBarcodeConfirmMessage: text(
    'unplannedBarcodeConfirmMessage',
    'Barcode {{barcode}} is not planned. Do you want to add it?',
  ),
  unplannedBarcodeAddSuccessful: text(
    'unplannedBarcodeAddSuccessful',
    'Unplanned barcode {{barcode}} is added',
  ),
  emptyBarcode: text('emptyBarcode', 'Enter a barcode'),
  barcodeUnplannedNotAllowed: text('barcodeUnplannedNotAllowed', 'Adding unplanned barcode is not allowed'),
  manualBarcodeUnplannedNotAllowed: text(
    'manualBarcodeUnplannedNotAllowed',
    'This barcode is not planned, and unplanned barcodes are not allowed',
  ),
};
