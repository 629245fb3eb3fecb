import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { BottomSheet } from 'component-kit/layout/BottomSheet';

interface PictureSourceSheetProps {
  open: boolean;
  onClose: () => void;
  onChoose: (source: 'camera' | 'gallery') => void;
}

export function PictureSourceSheet({ open, onClose, onChoose }: PictureSourceSheetProps) {
  const t = useTranslate();
  return (
    <BottomSheet
      open={open}
      onClose={onClose}
      menuItemList={[
        {
          title: t('planningPage.workflow.setPicturesPage.bottomSheetCamera', 'Camera'),
          icon: <Icon>photo-camera</Icon>,
          onPress: () => onChoose('camera'),
        },
        {
          title: t('planningPage.workflow.setPicturesPage.bottomSheetGallery', 'Gallery'),
          icon: <Icon>collections</Icon>,
          onPress: () => onChoose('gallery'),
        },
      ]}
    />
  );
}
