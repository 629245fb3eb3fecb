import { Button } from 'component-kit/basics/Button';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { useRef, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { CropZoom, type CropZoomRefType } from 'react-native-zoom-toolkit';
import { useDispatch } from 'react-redux';
import { settingActions } from '@/core/device/state/settingActions';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppDispatch } from '@/core/store/storeTypes';
import { failureText } from '@/core/utils/failures';
import { cropPicture, type Picture, type PictureArea, rotateImage } from '@/platform/capture/media';
import { keepProfilePicture } from '@/settings/profilePicture';
import { PictureFrame, usePictureSizes } from './PictureFrame';

type EditedPicture = Pick<Picture, 'uri' | 'width' | 'height'>;

interface EditProfilePicturePageProps {
  editProfileImage: EditedPicture;
  disableModal: () => void;
}

/** The driver turns the picture, and moves and enlarges it beneath a square. The part in the square is kept. */
export function EditProfilePicturePage({ editProfileImage, disableModal }: EditProfilePicturePageProps) {
  const t = useTranslate();
  const dispatch = useDispatch<AppDispatch>();
  const side = usePictureSizes().cropView;
  const square = { width: side / 1.2, height: side / 1.2 };
  const cropView = useRef<CropZoomRefType>(null);
  const [picture, setPicture] = useState(editProfileImage);
  const [isBusy, setBusy] = useState(false);

  const work = (name: string, task: () => Promise<void>) => async () => {
    setBusy(true);
    try {
      await task();
    } catch (error) {
      logger.error(LogFeatures.UI, `EditProfilePicturePage | ${name} | error : `, failureText(error));
    }
    setBusy(false);
  };
  const rotate = (degrees: number) =>
    work('rotate', () =>
      rotateImage(
        picture.uri,
        degrees,
        (uri) => setPicture({ uri, width: picture.height, height: picture.width }),
        (error) => {
          throw error;
        },
      ),
    );
  const save = work('save', async () => {
    if (!cropView.current) return;
    const cropped = await cropPicture(picture.uri, within(picture, cropView.current.crop().crop));
    await dispatch(keepProfilePicture(cropped));
    dispatch(settingActions.setSnackBarWithMessage(t('setting.photoSavedText', 'Photo is saved.')));
    disableModal();
  });

  return (
    <PictureFrame
      title={t('setting.editPhoto', 'Edit photo')}
      onClose={disableModal}
      action={t('activity2point0.action.save', 'Save')}
      onAction={save}
      disableAction={isBusy}
      altAction={t('setting.cancelProfile', 'Cancel')}
      onAltAction={disableModal}
    >
      <GestureHandlerRootView testID="cropView" style={[styles.cropView, { width: side, height: side }]}>
        <CropZoom
          key={picture.uri}
          ref={cropView}
          cropSize={square}
          resolution={{ width: picture.width, height: picture.height }}
          maxScale={3}
          panMode="clamp"
          scaleMode="clamp"
          OverlayComponent={() => (
            <View style={[styles.shade, { borderWidth: (side - square.width) / 2 + 1 }]}>
              <View style={[styles.square, square]} />
            </View>
          )}
        >
          <Image source={{ uri: picture.uri }} style={styles.picture} />
        </CropZoom>
      </GestureHandlerRootView>
      <View style={styles.turns}>
        <Button
          variant="text"
          width="auto"
          style={styles.turn}
          startIcon={<Icon>rotate-left</Icon>}
          disabled={isBusy}
          onPress={rotate(-90)}
        >
          {t('setting.editPhoto.rotateLeft', 'Rotate left')}
        </Button>
        <Button
          variant="text"
          width="auto"
          style={styles.turn}
          startIcon={<Icon>rotate-right</Icon>}
          disabled={isBusy}
          onPress={rotate(90)}
        >
          {t('setting.editPhoto.rotateRight', 'Rotate right')}
        </Button>
      </View>
    </PictureFrame>
  );
}

/** The area as a square of whole pixels within the picture: phones refuse an area that exceeds it by a fraction. */
function within({ width, height }: EditedPicture, area: PictureArea): PictureArea {
  const side = Math.max(1, Math.min(area.width, area.height, width, height));
  const origin = (wanted: number, length: number) => Math.max(0, Math.min(Math.round(wanted), length - side));
  return {
    originX: origin(area.originX, width),
    originY: origin(area.originY, height),
    width: side,
    height: side,
  };
}

const styles = StyleSheet.create({
  cropView: { overflow: 'hidden', backgroundColor: '#000000' },
  picture: { width: '100%', height: '100%' },
  shade: { borderColor: 'rgba(0, 0, 0, 0.55)' },
  square: { borderWidth: 2, borderColor: '#ffffff' },
  turns: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', columnGap: 16 },
  turn: { minHeight: 44 },
});
