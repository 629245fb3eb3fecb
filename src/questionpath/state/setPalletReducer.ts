/*
 * Keeps the pallets that are scanned one by one, grouped by pallet type, with the message about
 * the last scan. An update action goes to `addPallet`, which looks for the barcode within its type
 * and either refuses it or adds the item to a copy of the list. The list lasts until an activity
 * is finished or canceled.
 */
import { ActionType } from 'questionpath/enumerations/ActionType';
import type { UnknownAction } from 'redux';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { i18n } from '@/core/startup/i18n';
import { serverText } from '../serverText';
import { questionPathActionTypes } from './questionPathAction';
import { PalletKind, setPalletActionTypes as types } from './setPalletActions';

/** One pallet with a barcode of its own. */
export interface PalletItem {
  /** The text id of its pallet type. */
  parentId: number;
  parentIndex: number;
  kind: PalletKind;
  load: number;
  /**
   * Unique within one pallet type only: the same barcode under another `parentId` is accepted.
   */
  barcode: string;
}

export interface Pallet {
  id: number;
  title?: string;
  /**
   * Holds at least one item, since an entry is created together with its first scan.
   */
  amount: readonly PalletItem[];
  isSpecial: boolean;
}

export interface SetPalletState {
  pallets: readonly Pallet[];
  /** The result of the last scan. Empty when there is nothing to say. */
  message: string;
  /**
   * Missing in the start state, which counts as no error.
   */
  hasError?: boolean;
}

type SetPalletAction =
  | { type: typeof types.clearMessage }
  | { type: typeof types.updateSpecialPallet; payload: { palletItem: PalletItem } }
  | {
      type: typeof questionPathActionTypes.finishedQp | typeof questionPathActionTypes.canceledQp;
      payload: { actionType?: ActionType };
    };

const setPalletStartState: SetPalletState = { pallets: [], message: '' };

export function setPalletReducer(
  state: SetPalletState | undefined = setPalletStartState,
  unknownAction: UnknownAction,
): SetPalletState {
  // Redux sends every action here, so the cast holds only after a case has matched the type.
  const action = unknownAction as SetPalletAction;
  switch (action.type) {
    case types.clearMessage:
      logger.info(LogFeatures.WORKFLOW, 'setPalletReducer | clearMessage()');
      // The pallets stay; only the outcome of the last scan is dropped.
      return { ...state, hasError: false, message: '' };
    case types.updateSpecialPallet:
      return addPallet(state, action.payload.palletItem);
    case questionPathActionTypes.finishedQp:
    case questionPathActionTypes.canceledQp:
      // The driver can load the same pallet again at the next stop.
      return action.payload.actionType === ActionType.Activity ? { ...state, pallets: [] } : state;
    default:
      return state;
  }
}

function addPallet(state: SetPalletState, item: PalletItem): SetPalletState {
  const { parentId, barcode, kind } = item;
  const describe = (outcome: string) =>
    `setPalletReducer | updateSpecialPallet() - Special pallet for (Id: ${parentId}) ${outcome}`;
  const pallet = state.pallets.find(({ id, isSpecial }) => isSpecial && id === parentId);

  // The direction is not compared, so a pallet that was loaded cannot be added as unloaded during
  // the same activity.
  const known = pallet?.amount.find((other) => other.barcode === barcode);
  if (known) {
    logger.warn(LogFeatures.WORKFLOW, describe('already exists'));
    // Uses the kind of the stored item: P1 loaded first and then scanned as unloaded gives
    // "Barcode P1 is already loaded".
    return { ...state, hasError: true, message: texts.refused[known.kind](barcode) };
  }
  logger.info(LogFeatures.WORKFLOW, describe('added'));
  const title = serverText(parentId);
  // Builds new arrays and objects, because the previous state must not be changed in place.
  const pallets = pallet
    ? state.pallets.map((other) =>
        other === pallet ? { ...pallet, amount: [...pallet.amount, item] } : other,
      )
    : [...state.pallets, { id: parentId, title, amount: [item], isSpecial: true }];
  return { ...state, pallets, hasError: false, message: texts.added[kind](barcode) };
}

/**
 * Returns a function, so the translation is looked up at the time of the scan and not when the
 * module loads.
 */
const text = (key: string, english: string) => (barcode: string) =>
  i18n.t(`planningPage.workflow.setPalletPage.${key}`, english, { barcode });

const texts = {
  added: {
    [PalletKind.loaded]: text('barcodeSuccessfullyLoaded', 'Barcode {{barcode}} is loaded'),
    [PalletKind.unloaded]: text('barcodeSuccessfullyUnloaded', 'Barcode {{barcode}} is unloaded'),
  },
  refused: {
    [PalletKind.loaded]: text('barcodeAlreadyLoaded', 'Barcode {{barcode}} is already loaded'),
    [PalletKind.unloaded]: text('barcodeAlreadyUnloaded', 'Barcode {{barcode}} is already unloaded'),
  },
};
