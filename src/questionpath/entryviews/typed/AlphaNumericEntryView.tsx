import { Button } from 'component-kit/basics/Button';
import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { RootState } from '@/core/store/storeTypes';
import type { BarcodeCameraHandle } from '@/platform/barcode/barcodeCameraTypes';
import { questionPathCreators } from '@/questionpath/actions/questionPathCreators';
import type { AlphaNumericEntryViewProps } from '@/questionpath/workflowTypes';
import { BarcodeScanner } from '../scanner/BarcodeScanner';
import { CameraTimeoutDialog } from '../scanner/IdleCameraDialog';
import { TypedAnswerField } from './TypedAnswerField';
import type { TypedEntry } from './TypedEntry';
import { useTypedAnswer } from './useTypedAnswer';

const pictureQuality = 0.5;

/** A question that is answered with a text or a number: typed, or read by the camera or the device's scanner. */
export function AlphaNumericEntryView(props: AlphaNumericEntryViewProps) {
  const { question, containerStyle, isPage } = props;
  const { scanAllowed }: TypedEntry = question;
  const dispatch = useDispatch();
  const answer = useTypedAnswer(props);
  const camera = useRef<BarcodeCameraHandle>(null);
  const [scanner, setScanner] = useState<'unused' | 'open' | 'closed'>('unused');
  const isCameraVisible = useSelector(({ questionPath }: RootState) => questionPath.isQPCameraVisible);
  const isTimeOut = useSelector(({ questionPath }: RootState) => questionPath.isQPCameraTimeOut);

  const openScanner = () => {
    setScanner('open');
    dispatch(questionPathCreators.setQPCameraVisible(true));
  };
  const endTimeOut = () => dispatch(questionPathCreators.setQPCameraTimeOut(false));

  if (scanner === 'open') {
    return (
      <BarcodeScanner
        question={question}
        cameraRef={camera}
        message={answer.errorText}
        onBarcodeRead={(barcode) => answer.setText(barcode.trimEnd())}
        handleManualBarcode={answer.setText}
        takePicture={() => {
          // The picture is not used: taking it wakes up the camera. Without permission, a text takes the place of the
          // picture.
          camera.current?.takePicture(pictureQuality).catch(() => undefined);
        }}
        onCompleteScan={() => {
          setScanner('closed');
          dispatch(questionPathCreators.setQPCameraVisible(false));
        }}
      />
    );
  }
  const Container = isPage ? ScrollView : View;
  return (
    <Container style={containerStyle} {...(isPage && { keyboardShouldPersistTaps: 'handled' })}>
      <TypedAnswerField {...props} answer={answer} />
      {scanAllowed && !isCameraVisible ? <AlphaNumericEntryScanBlock onShowScanner={openScanner} /> : null}
      <CameraTimeoutDialog
        open={isTimeOut && scanner === 'closed'}
        onClose={endTimeOut}
        onCancel={endTimeOut}
        onOpenCamera={() => {
          endTimeOut();
          openScanner();
        }}
      />
    </Container>
  );
}

/** A typed question that has the page to itself. */
export const TypedQuestionView = (props: AlphaNumericEntryViewProps) => (
  <AlphaNumericEntryView {...props} isPage />
);

/** Offers the camera below a text field. */
function AlphaNumericEntryScanBlock({ onShowScanner }: { onShowScanner: () => void }) {
  const t = useTranslate();
  return (
    <View style={styles.block}>
      <Divider />
      <Typography variant="body1">
        {t('planningPage.workflow.barcode.scanViaCamera', 'Or scan via your camera.')}
      </Typography>
      <View style={styles.button}>
        <Button
          variant="outlined"
          size="large"
          startIcon={<Icon type="icomoon">scan-document</Icon>}
          onPress={onShowScanner}
          testID="scanBarcodeButton"
        >
          {t('planningPage.workflow.barcode.scanBarcode', 'Scan barcode')}
        </Button>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: 16, marginTop: 24 },
  button: { alignSelf: 'flex-start' },
});
