import { Button } from 'component-kit/basics/Button';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useTheme } from 'component-kit/themes/useTheme';
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { DrawingSurface, type DrawingSurfaceHandle } from '@/platform/capture/DrawingSurface';
import { QPModalDialog } from '@/questionpath/screens/QPModalDialog';
import type { SignaturePadProps } from '@/questionpath/workflowTypes';

/** The customer signs on the whole screen. */
export function SignaturePad({ title, onBack, onSave }: SignaturePadProps) {
  const t = useTranslate();
  const { divider } = useTheme().colors.palette;
  const paper = useRef<DrawingSurfaceHandle>(null);
  const [isDrawn, setIsDrawn] = useState(false);

  const save = async () => {
    try {
      const image = await paper.current?.toPngBase64();
      if (image) onSave(image);
    } catch (error) {
      logger.error(LogFeatures.QUESTIONPATH, 'SetSignature | the drawing could not be saved: ', error);
    }
  };
  return (
    <QPModalDialog title={title} onBack={onBack} onClose={onBack}>
      <DrawingSurface
        ref={paper}
        onStroke={() => setIsDrawn(true)}
        style={[styles.paper, { borderColor: divider }]}
      />
      <View style={styles.buttons}>
        <Button
          variant="outlined"
          size="large"
          titleStyle={styles.label}
          testID="clearSignature"
          disabled={!isDrawn}
          onPress={() => {
            paper.current?.clear();
            setIsDrawn(false);
          }}
        >
          {t('planningPage.workflow.setSignaturePage.dialog.clear', 'Clear')}
        </Button>
        <Button
          size="large"
          titleStyle={styles.label}
          testID="saveSignature"
          disabled={!isDrawn}
          onPress={() => void save()}
        >
          {t('planningPage.workflow.setSignaturePage.dialog.save', 'Save')}
        </Button>
      </View>
    </QPModalDialog>
  );
}

const styles = StyleSheet.create({
  label: { fontSize: 16, lineHeight: 24 },
  paper: { flex: 1, borderWidth: 1, marginHorizontal: 16 },
  buttons: { flexDirection: 'row', justifyContent: 'flex-end', gap: 16, padding: 16 },
});
