import type { BufferReference, EntryData, NumericEntry } from 'questionpath';
import { useEffect, useEffectEvent, useMemo, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useStore } from 'react-redux';
import type { RootState } from '../../../core/store/RootState';
import { FieldType } from '../../forms/FieldType';
import type { PalletInfo } from '../../forms/PalletInfo';
import { AlphaNumericEntryView } from '../AlphaNumericEntryView';
import { getProposedText } from '../getProposedText';
import { readLeadingNumber } from '../readLeadingNumber';
import type { PalletAmounts, PalletRecords } from './palletRecords';
import { usePalletDirections } from './usePalletDirections';

type Direction = keyof PalletAmounts;

const recordFields = { loaded: FieldType.AmountLoaded, unloaded: FieldType.AmountUnloaded };

interface AmountFieldsProps {
  palletInfo: PalletInfo;
  /** What was counted before. */
  records: PalletRecords;
  /** Buffers that propose an amount in place of those of the fields. */
  storages?: { readonly [Key in Direction]?: BufferReference };
  onChange: (amounts: PalletAmounts) => void;
  /** A field holds something that is no amount. */
  onError: (field: string, isWrong: boolean) => void;
  /** The field that a search has found. */
  found?: { direction: Direction; hasFocus: boolean; name?: string };
  testID: string;
}

/** How many pallets are loaded, and how many unloaded. */
export function AmountFields({
  palletInfo,
  records,
  storages,
  onChange,
  onError,
  found,
  testID,
}: AmountFieldsProps) {
  const store = useStore<RootState>();
  const { canLoad, canUnload } = usePalletDirections();
  const { amountLoadedField, amountUnloadedField } = palletInfo;
  const questions = {
    loaded: useAmountQuestion(amountLoadedField, storages?.loaded),
    unloaded: useAmountQuestion(amountUnloadedField, storages?.unloaded),
  };
  const isFocused = useRef(false);
  // The records follow a little later than the typing.
  const typed = useRef<Partial<PalletAmounts>>({});

  const getRecorded = (direction: Direction) =>
    records.find(({ fieldType }) => fieldType === recordFields[direction])?.entryData;
  const getAmount = (direction: Direction): number =>
    typed.current[direction] ??
    readLeadingNumber(
      getRecorded(direction) ?? getProposedText(questions[direction], store.getState().questionPath),
    ) ??
    0;
  const take = (direction: Direction, answer: EntryData | undefined) => {
    const { data } = (answer ?? {}) as { data?: unknown };
    const amount = typeof data === 'number' ? data : undefined;
    // What a buffer proposes counts as soon as it is shown. Later only the driver changes it.
    const isProposed = amount !== undefined && records.length === 0;
    if (!answer || !(isFocused.current || isProposed)) return;
    typed.current[direction] = amount ?? 0;
    onChange({ loaded: getAmount('loaded'), unloaded: getAmount('unloaded') });
  };

  const leave = useEffectEvent(() => {
    onError(`${testID}_loaded`, false);
    onError(`${testID}_unloaded`, false);
  });
  useEffect(() => () => leave(), []);

  const renderField = (direction: Direction) => {
    const isFound = found?.direction === direction;
    const recorded = getRecorded(direction);
    // A count of 0 in the other direction is not the driver's; what was counted outdoes what a buffer proposes.
    const shown = recorded === '0' ? '' : (recorded ?? '');
    return (
      <View style={styles.field}>
        <AlphaNumericEntryView
          question={questions[direction]}
          feedback={{ entryData: records.length > 0 ? shown : undefined }}
          placeholder="0"
          autoFocus={isFound && found.hasFocus}
          palletName={isFound ? found.name : undefined}
          onFocus={() => {
            isFocused.current = true;
          }}
          onBlur={() => {
            isFocused.current = false;
          }}
          onChange={(answer) => take(direction, answer)}
          isError={(isWrong) => onError(`${testID}_${direction}`, isWrong)}
          testID={`${testID}_${direction}`}
        />
      </View>
    );
  };
  return (
    <View style={styles.fields}>
      {canLoad && renderField('loaded')}
      {canUnload && renderField('unloaded')}
    </View>
  );
}

/** An amount that is left out is none. */
const useAmountQuestion = (field: NumericEntry, storage: BufferReference | undefined): NumericEntry =>
  useMemo(
    () =>
      Object.assign(Object.create(Object.getPrototypeOf(field)), field, {
        canBeEmpty: true,
        displayFromStorage: storage ?? field.displayFromStorage,
      }),
    [field, storage],
  );

const styles = StyleSheet.create({
  fields: { flexDirection: 'row', gap: 16 },
  field: { flex: 1 },
});
