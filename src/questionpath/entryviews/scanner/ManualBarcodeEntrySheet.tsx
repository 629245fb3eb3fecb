import { Dialog } from 'component-kit/dialogs/Dialog';
import { DialogActions } from 'component-kit/dialogs/DialogActions';
import { DialogTitle } from 'component-kit/dialogs/DialogTitle';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { InstructionType } from 'questionpath';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { RootState } from '@/core/store/storeTypes';
import type { ManualBarcodeEntrySheetProps } from '@/questionpath/workflowTypes';
import { AlphaNumericField } from '../typed/AlphaNumericField';
import { LoadOrUnload } from './scannerParts';

const ignoreAnswer = () => undefined;

/** The driver types a barcode that the camera cannot read. */
export function ManualBarcodeEntrySheet({
  open,
  onClose,
  onAccept,
  onChange = ignoreAnswer,
  question,
  dialogTitle,
  showButtonGroup = false,
}: ManualBarcodeEntrySheetProps) {
  const t = useTranslate();
  const kind = question?.instructionType;
  const isEmpty = useSelector(({ barcodeScanner }: RootState) => !barcodeScanner.manualBarcodeValue?.trim());
  const isRefused = useSelector(({ setScan, setPallet }: RootState) => {
    if (kind === InstructionType.SetScan) return setScan.hasError && setScan.message !== '';
    return kind === InstructionType.SetPallet && setPallet.hasError === true && setPallet.message !== '';
  });
  return (
    <Dialog open={open} onRequestClose={onClose} containerStyle={styles.box} testID="manualBarcodeSheet">
      <DialogTitle
        title={dialogTitle ?? t('planningPage.workflow.barcode.enterManually', 'Enter manually')}
        onClose={onClose}
      />
      <View style={styles.content}>
        {kind === InstructionType.SetPallet && showButtonGroup && (
          <LoadOrUnload
            labels={[
              t('questionPath.category.pallets.load', 'Load'),
              t('questionPath.category.pallets.unload', 'Unload'),
            ]}
          />
        )}
        {question && (
          <AlphaNumericField
            question={question}
            label={t('planningPage.workflow.barcode.enterBarcode', 'Enter barcode')}
            autoFocus
            onChange={onChange}
            testID="manualBarcodeField"
          />
        )}
      </View>
      <DialogActions
        action={t('planningPage.workflow.barcode.add', 'Add')}
        onAction={onAccept}
        disableAction={isEmpty || isRefused}
        altAction={t('planningPage.workflow.dialog.actionCancel', 'Cancel')}
        onAltAction={onClose}
      />
    </Dialog>
  );
}

const styles = StyleSheet.create({
  box: { maxWidth: 480 },
  content: { gap: 16, paddingHorizontal: 16, paddingBottom: 16 },
});
