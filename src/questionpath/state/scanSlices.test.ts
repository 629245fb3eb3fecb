/*
 * Runs the scan and pallet reducers through the app's store: each test dispatches actions and
 * reads back the slice they changed. The small helpers `scan` and `add` do both steps and return
 * the new slice. The store is taken anew before each test, and the product tests then load one
 * planned product, 'A', which their counts build on. One test also fills a planning database,
 * because hiding a product has to reach its row as well as the list.
 */
import { ActionType } from 'questionpath';
import { beforeEach, describe, expect, it } from 'vitest';
import type { AppStore } from '@/core/store/storeTypes';
import { resetStore } from '@/core/store/testing/resetStore';
import { TextCache } from '@/core/textcache/TextCache';
import { planningDataService } from '@/planningstore/planningDataService';
import { fillPlanning } from '@/planningstore/testing/fillPlanning';
import { questionPathCreators } from '../actions/questionPathCreators';
import { setScanActions } from '../actions/setScanActions';
import { barcodeScannerActions } from './barcodeScannerActions';
import { questionPathAction } from './questionPathAction';
import { PalletKind, setPalletActions } from './setPalletActions';

let store: AppStore;

beforeEach(() => {
  store = resetStore();
});

describe('scanned products', () => {
  // These options stand for the two steps of an unplanned barcode: the first scan asks, and the
  // repeat after the driver's yes comes without `confirmRequired`.
  const allowedAfterConfirmation = { confirmRequired: true, unplannedAllowed: true };
  const allowed = { confirmRequired: false, unplannedAllowed: true };
  const scan = (barcode: string, options = allowedAfterConfirmation, mode?: string) => {
    store.dispatch(questionPathCreators.addScanData(barcode, options, mode));
    return store.getState().setScan;
  };

  // Runs after the outer `beforeEach`, so the product lands in the store that the test uses.
  beforeEach(() => {
    store.dispatch(setScanActions.loadAllProducts([{ barcode: 'A', isPlanned: true, planningId: 1 }]));
  });

  it('are done at the first scan and refused at the next', () => {
    // The confirm option has no effect here, as a planned product is found before the options are
    // looked at.
    expect(scan('A')).toMatchObject({ barcodes: [{ completed: true }], hasError: false });
    const scanned = scan('A');
    expect(scanned.hasError).toBe(true);
    // A typed duplicate is refused too, but with a text of its own.
    expect(scan('A', allowed, 'manualScan').message).not.toBe(scanned.message);
  });

  it('are added when they are unplanned and the driver confirms them', () => {
    // An expected array has to match in length, so this also proves that B is not in the list yet.
    expect(scan('B')).toMatchObject({ barcodes: [{ barcode: 'A' }], showConfirm: true });
    expect(scan('B', allowed)).toMatchObject({
      barcodes: [{ barcode: 'A' }, { barcode: 'B', isPlanned: false }],
      showConfirm: false,
    });
    expect(scan('B', allowed)).toMatchObject({ hasError: true, barcodes: { length: 2 } });
  });

  it.each([
    ['in a dialog', true, { showConfirm: true, showAlert: false }],
    ['in an alert', false, { showConfirm: false, showAlert: true }],
  ])('are refused %s when unplanned ones are not allowed', (_name, confirmRequired, flags) => {
    const state = scan('B', { confirmRequired, unplannedAllowed: false });
    expect(state).toMatchObject({ ...flags, hasError: true, barcodes: { length: 1 } });
    expect(state.message).toBe('Adding unplanned barcode is not allowed');
    // Clearing takes away the message but leaves the alert as it was.
    store.dispatch(setScanActions.clearMessage());
    expect(store.getState().setScan).toMatchObject({ message: '', showAlert: flags.showAlert });
  });

  it('need a barcode', () => {
    // Unplanned barcodes are allowed here, yet the empty one is refused before it could be added.
    expect(scan('', allowed)).toMatchObject({ message: 'Enter a barcode', barcodes: { length: 1 } });
  });

  it('are hidden and shown in the planning before the list changes', async () => {
    const db = await fillPlanning({ Product: [{ ProductID: 1, Name: 'A', ShownToUser: 1 }] });
    // The scan actions have to write to the same database that `readShown` queries.
    planningDataService.dbHelper = db;
    const readShown = async () => (await db.executeQuery('SELECT ShownToUser FROM Product')).rows.item(0);

    // The product has to be done first, or the removal would have nothing to undo.
    scan('A');
    await store.dispatch(setScanActions.removeBarcode({ barcode: 'A', type: 'completed', planningId: 1 }));
    expect(await readShown()).toEqual({ ShownToUser: 0 });
    expect(store.getState().setScan.barcodes).toMatchObject([{ completed: false }]);

    // The record stayed in the list, so undoing marks it again and adds no second one.
    await store.dispatch(setScanActions.undoRemovedBarcode('A', 1));
    expect(await readShown()).toEqual({ ShownToUser: 1 });
    expect(store.getState().setScan.barcodes).toMatchObject([{ completed: true }]);
  });
});

describe('scanned pallets', () => {
  // Both kinds use `parentId` 5, so their barcodes gather under one pallet type.
  const add = (barcode: string, kind: PalletKind) => {
    store.dispatch(
      setPalletActions.updateSpecialPallet({ parentId: 5, parentIndex: 0, kind, load: 1, barcode }),
    );
    return store.getState().setPallet;
  };

  it('are taken once, whatever the direction', () => {
    // The title is looked up when the first pallet is added, so the text has to be loaded before.
    TextCache.loadData(1, [{ textId: 5, text: 'Euro pallet' }], []);
    expect(add('P1', PalletKind.loaded)).toMatchObject({ pallets: [{ title: 'Euro pallet' }] });
    expect(add('P2', PalletKind.unloaded).pallets[0]?.amount).toHaveLength(2);
    // P1 was loaded, and the message tells that earlier direction, not the one tried now.
    const refused = add('P1', PalletKind.unloaded);
    expect(refused).toMatchObject({ hasError: true, message: 'Barcode P1 is already loaded' });
    expect(refused.pallets[0]?.amount).toHaveLength(2);
  });

  it('can be scanned again at the next stop', () => {
    add('P1', PalletKind.loaded);
    // Only the end of an activity empties the list; finishing a registration keeps P1.
    store.dispatch(questionPathAction('finishedQp', { actionType: ActionType.Registration }));
    expect(store.getState().setPallet.pallets).toHaveLength(1);
    store.dispatch(questionPathAction('canceledQp', { actionType: ActionType.Activity }));
    expect(add('P1', PalletKind.unloaded)).toMatchObject({ hasError: false, pallets: { length: 1 } });
  });
});

// Each dispatch is sent once, and both slices have to take it over.
it('opens the sheet for typed barcodes for both slices at once', () => {
  store.dispatch(barcodeScannerActions.setManualEntryVisible(true));
  store.dispatch(barcodeScannerActions.setManualEntryValue('12'));
  const typed = { manualEntryVisible: true, manualBarcodeValue: '12' };
  expect(store.getState()).toMatchObject({ setScan: typed, barcodeScanner: typed });
});
