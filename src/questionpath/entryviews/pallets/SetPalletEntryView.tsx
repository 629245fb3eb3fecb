import { type BufferReference, PalletData, type PalletInfo, type SetPalletEntry } from 'questionpath';
import { useEffect, useEffectEvent, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { RootState } from '@/core/store/storeTypes';
import { questionPathCreators } from '@/questionpath/actions/questionPathCreators';
import { getBufferValue } from '@/questionpath/overview/bufferTexts';
import { useBuffers } from '@/questionpath/overview/useBuffers';
import { serverText } from '@/questionpath/serverText';
import { barcodeScannerActions } from '@/questionpath/state/barcodeScannerActions';
import type { AnswerCallback, AnswerViewProps } from '@/questionpath/workflowTypes';
import { readLeadingNumber } from '../typed/typedText';
import { PalletTypesPage } from './PalletTypesPage';
import {
  type AskedPallets,
  getAskedPallets,
  getPalletsTotal,
  matchFeedbacks,
  type PalletAmounts,
  usePalletDirections,
} from './palletRecords';
import { SpecialPalletsPage } from './SpecialPalletsPage';

const load = 0;
const unload = 1;

/** How many pallets of each type the driver loads and unloads. */
export function SetPalletEntryView({ question, onAnswer, containerStyle }: AnswerViewProps<SetPalletEntry>) {
  const dispatch = useDispatch();
  const count = usePalletCount(question);
  const { types, records, totals } = count;
  const [wrongFields, setWrongFields] = useState<readonly string[]>([]);
  const onError = (field: string, isWrong: boolean) =>
    setWrongFields((before) => {
      if (before.includes(field) === isWrong) return before;
      return isWrong ? [...before, field] : before.filter((other) => other !== field);
    });
  useAnswer(question, count, wrongFields.length > 0, onAnswer);
  useFirstDirection();

  useEffect(() => {
    dispatch(questionPathCreators.setPalletEntryVisible(true));
    return () => {
      dispatch(questionPathCreators.setPalletEntryVisible(false));
    };
  }, [dispatch]);

  const [chosenType, setChosenType] = useState<PalletInfo>();
  // `allowBack` ends when the driver goes back to the types, by the arrow in the app bar or by "Done".
  const isBackAllowed = useSelector(({ questionPath }: RootState) => questionPath.allowBack);
  const specialType = isBackAllowed ? chosenType : undefined;
  const openType = (type: PalletInfo) => {
    dispatch(questionPathCreators.allowBack(true, serverText(type.textId)));
    setChosenType(type);
  };
  return (
    <View style={[styles.page, containerStyle]}>
      {specialType ? (
        <SpecialPalletsPage
          question={question}
          palletInfo={specialType}
          records={matchFeedbacks(records, specialType.parent.formId, specialType)}
          onError={onError}
        />
      ) : (
        <PalletTypesPage
          question={question}
          types={types}
          records={records}
          totals={totals}
          onError={onError}
          onShowMore={openType}
        />
      )}
    </View>
  );
}

function useAnswer(
  { autoSelect }: SetPalletEntry,
  { types, records, totals: { loaded, unloaded }, isSingle }: PalletCount,
  isWrong: boolean,
  onAnswer: AnswerCallback,
) {
  const isAutomatic = isSingle && autoSelect;
  const isCounted = records.length > 0 && loaded + unloaded > 0;
  const hasTypes = types.length > 0;
  const answer = useEffectEvent(() => {
    if (!hasTypes) onAnswer(new PalletData(0, 0, false));
    else if (isWrong) onAnswer();
    else if (isAutomatic) onAnswer(new PalletData(loaded, unloaded, true), true);
    else if (isCounted) onAnswer(new PalletData(loaded, unloaded, false));
    else if (records.length > 0) onAnswer(new PalletData(0, 0, false), 'never');
    else onAnswer();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: another count is another answer
  useEffect(() => answer(), [loaded, unloaded, isWrong, isAutomatic, isCounted, hasTypes]);
}

/** Sets the direction for scanned pallets, until the driver chooses the other one. */
function useFirstDirection() {
  const dispatch = useDispatch();
  const { canLoad, canUnload } = usePalletDirections();
  const scan = useSelector(({ config }: RootState) => config.planning.pallet.scan);
  const isLoading = canLoad && (!canUnload || scan === 'Load');
  useEffect(() => {
    dispatch(barcodeScannerActions.amountSelectedIndex(isLoading ? load : unload));
  }, [dispatch, isLoading]);
}

interface PalletCount extends AskedPallets {
  totals: PalletAmounts;
}

function usePalletCount(question: SetPalletEntry): PalletCount {
  const { displayFromStorageLoad, displayFromStorageUnload } = question;
  const forms = useSelector(({ questionPath }: RootState) => questionPath.forms);
  const buffers = useBuffers();
  const asked = useMemo(() => getAskedPallets(question, forms), [question, forms]);
  const { records, isSingle } = asked;

  const propose = (reference: BufferReference | undefined) =>
    readLeadingNumber(String((reference && getBufferValue(reference, buffers)) ?? '')) ?? 0;
  const totals =
    isSingle && records.length === 0
      ? { loaded: propose(displayFromStorageLoad), unloaded: propose(displayFromStorageUnload) }
      : getPalletsTotal(records);
  return { ...asked, totals };
}

const styles = StyleSheet.create({
  page: { flex: 1 },
});
