import {
  type BufferReference,
  type EntryData,
  type ExactNumber,
  FieldType,
  type NumericEntry,
  type PalletInfo,
} from 'questionpath';
import { useEffect, useEffectEvent, useMemo, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useStore } from 'react-redux';
import type { RootState } from '@/core/store/storeTypes';
import { getProposedText } from '../givenAnswers';
import { AlphaNumericEntryView } from '../typed/AlphaNumericEntryView';
import { readLeadingNumber } from '../typed/typedText';
import type { PalletAmounts, PalletRecords } from './palletRecords';
import { usePalletDirections } from './palletRecords';

type Direction = keyof PalletAmounts;

const recordFields = { loaded: FieldType.AmountLoaded, unloaded: FieldType.AmountUnloaded };

interface AmountFieldsProps {
  palletInfo: PalletInfo;
  /** The amounts that the driver has entered before. */
  records: PalletRecords;
  /** Buffers that propose the amounts, in place of the fields' own buffers. */
  storages?: { readonly [Key in Direction]?: BufferReference };
  onChange: (amounts: PalletAmounts) => void;
  /** Tells whether the field holds anything but an amount. */
  onError: (field: string, isWrong: boolean) => void;
  /** The field whose pallet type the driver has searched for. */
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
  const focused = useRef<Direction>(undefined);
  // The amounts as typed. The records follow a little later and would bring back an earlier amount.
  const typed = useRef<Partial<PalletAmounts>>({});

  const getCounted = (direction: Direction): string | undefined =>
    typed.current[direction]?.toString() ??
    records.find(({ fieldType }) => fieldType === recordFields[direction])?.entryData;
  const getAmount = (direction: Direction): number =>
    readLeadingNumber(
      getCounted(direction) ?? getProposedText(questions[direction], store.getState().questionPath),
    ) ?? 0;
  const take = (direction: Direction, answer: EntryData | undefined) => {
    const { data } = (answer ?? {}) as { data?: ExactNumber };
    const amount = data === undefined ? undefined : Number(data);
    // An amount that a buffer proposes counts as soon as it is shown. Later only the driver changes it.
    const isProposed = amount !== undefined && records.length === 0;
    if (!answer || !(focused.current === direction || isProposed)) return;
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
    const counted = getCounted(direction) ?? (records.length > 0 ? '0' : undefined);
    return (
      <View style={styles.field}>
        <AlphaNumericEntryView
          question={questions[direction]}
          // The 0 may only have been recorded for a direction that the driver has left out, so the field stays empty.
          feedback={{ entryData: counted === '0' ? '' : counted }}
          placeholder="0"
          autoFocus={isFound && found.hasFocus}
          palletName={isFound ? found.name : undefined}
          onFocus={() => {
            focused.current = direction;
          }}
          onBlur={() => {
            if (focused.current === direction) focused.current = undefined;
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

/** The field's question, with 0 and an empty text allowed: the driver may have no pallets to count. */
const useAmountQuestion = (field: NumericEntry, storage: BufferReference | undefined): NumericEntry =>
  useMemo(
    () =>
      Object.assign(Object.create(Object.getPrototypeOf(field)), field, {
        canBeEmpty: true,
        canBeZero: true,
        displayFromStorage: storage ?? field.displayFromStorage,
      }),
    [field, storage],
  );

const styles = StyleSheet.create({
  fields: { flexDirection: 'row', gap: 16 },
  field: { flex: 1 },
});
