import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Alert } from 'component-kit/layout/Alert';

/** The driver has scanned what is not planned, and the company takes nothing else. */
export function UnplannedBarcodeAlert({ onClose }: { onClose: () => void }) {
  const t = useTranslate();
  return (
    <Alert
      type="error"
      message={t(
        'planningPage.workflow.setScanPage.barcodeUnplannedNotAllowed',
        'Adding unplanned barcode is not allowed',
      )}
      close
      onClose={onClose}
    />
  );
}
