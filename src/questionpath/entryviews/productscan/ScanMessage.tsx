import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Snackbar } from 'component-kit/layout/Snackbar';
import { StyleSheet } from 'react-native';
import type { TakenBack } from './productScanActions';

interface ScanMessageProps {
  /** What came of the last scan; empty for nothing to say. */
  message: string;
  /** Takes the place of the message. */
  takenBack?: TakenBack;
  onClose: (isUndone: boolean) => void;
}

export function ScanMessage({ message, takenBack, onClose }: ScanMessageProps) {
  const t = useTranslate();
  const describe = ({ type, barcode }: TakenBack) =>
    type === 'completed'
      ? t('planningPage.workflow.setScanEntry.completed', '{{message}} is to do again', { message: barcode })
      : t('planningPage.workflow.setScanEntry.incomplete', '{{message}} is removed', { message: barcode });
  return (
    <Snackbar
      // Each message has its own time.
      key={takenBack?.planningId ?? message}
      open={takenBack !== undefined || message !== ''}
      message={takenBack ? describe(takenBack) : message}
      action={takenBack && t('questionPath.nfcEntry.undo', 'Undo')}
      onClose={({ reason }) => onClose(reason === 'actionclick')}
      containerStyle={styles.message}
    />
  );
}

const styles = StyleSheet.create({ message: { bottom: 0 } });
