import { Button } from 'component-kit/basics/Button';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { ScrollView, type StyleProp, View, type ViewStyle } from 'react-native';
import { LogFeatures } from '@/core/logging/LogFeatures';
import type { LogFileEntry } from '@/core/logging/logFiles';
import { logger } from '@/core/logging/logger';
import { openFile } from '@/platform/files/fileViewer';
import { debugStyles } from './debugStyles';

export interface LogPanelProps {
  files: readonly LogFileEntry[];
  onClose: () => void;
  style?: StyleProp<ViewStyle>;
}

/** The log files, to be opened one by one. */
export function LogPanel({ files, onClose, style }: LogPanelProps) {
  const t = useTranslate();
  return (
    <View style={[debugStyles.column, style]}>
      <Button variant="text" onPress={onClose}>
        {t('mainOverviewPage.closeButtonTitle', 'Close')}
      </Button>
      <ScrollView contentContainerStyle={debugStyles.column}>
        {files.map(({ name, path }) => (
          <Button key={path} variant="clear" onPress={() => void showFile(path)}>
            {name}
          </Button>
        ))}
      </ScrollView>
    </View>
  );
}

async function showFile(path: string): Promise<void> {
  try {
    await openFile(path, 'text/plain');
    logger.debug(LogFeatures.UI, 'MainOverviewPage | Successfully showed file: ', path);
  } catch (error) {
    logger.error(
      LogFeatures.UI,
      'MainOverviewPage | Failed to show file: ',
      path,
      ', Reason: ',
      String(error),
    );
  }
}
