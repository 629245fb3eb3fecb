import { AttachedThumbnail } from 'component-kit/attachments/AttachedThumbnail';
import { AttachmentPreview } from 'component-kit/attachments/AttachmentPreview';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { Select } from 'component-kit/inputs/Select';
import { MenuItem } from 'component-kit/layout/MenuItem';
import { useMemo, useState } from 'react';
import { StyleSheet } from 'react-native';
import { trackingConstants } from '@/core/constants/trackingConstants';
import { useIsTablet } from '@/core/store/selectors';
import type { Draft } from '@/messaging/data/sendTextMessage';
import { actionTypes, attachmentType, imageSource } from '@/messaging/state/messageConstants';
import { useMessaging } from '../useMessaging';
import type { Attachments } from './useAttachments';

type Addressee = Draft['addressee'];

const allDispatchers: Addressee = {
  id: trackingConstants.REMOTE_USER_ID,
  title: trackingConstants.REMOTE_USER_NAME,
};

/** The addressee of the message. Without an address book, it goes to all dispatchers. */
export function useAddressee() {
  const addressBook = useMessaging('addressBook');
  const [chosenId, setChosenId] = useState<string>();
  const [isMissed, setMissed] = useState(false);
  const [isOpen, setOpen] = useState(false);
  const entries = [
    allDispatchers,
    ...(addressBook ?? []).map(({ Id, Name }) => ({ id: String(Id), title: Name })),
  ];
  const chosen = entries.length === 1 ? allDispatchers : entries.find(({ id }) => id === chosenId);
  return {
    entries,
    chosen,
    isOpen,
    setOpen,
    isMissed,
    /** The driver wants to send without having chosen an addressee. */
    miss: () => setMissed(true),
    choose(id?: string) {
      setChosenId(id);
      setMissed(false);
      setOpen(false);
    },
  };
}

export function SelectAddressee({ addressee }: { addressee: ReturnType<typeof useAddressee> }) {
  const t = useTranslate();
  const isTablet = useIsTablet();
  const { entries, chosen, isOpen, setOpen, isMissed, choose } = addressee;
  if (entries.length === 1) return null;
  return (
    <Select
      testID="selectAddressee"
      open={isOpen}
      onOpen={() => setOpen(true)}
      onClose={() => setOpen(false)}
      placement="top"
      device={isTablet ? 'tablet' : 'phone'}
      placeHolder={t('messagingPages.selectAddressee', 'Select addressee')}
      value={chosen?.title}
      error={isMissed ? t('messagingPage.addresseError', 'Please select your addressee.') : undefined}
      onChange={({ target }) => choose(target.value)}
      containerStyle={styles.select}
    >
      {entries.map(({ id, title }) => (
        <MenuItem key={id} value={id}>
          <Typography variant="body1">{title}</Typography>
        </MenuItem>
      ))}
    </Select>
  );
}

/** A strip with the attachments, and their preview over the whole screen. */
export function AttachmentThumbnailBlock({ attachments }: { attachments: Attachments }) {
  const t = useTranslate();
  const { images, source = imageSource.GALLERY, isScan, documentType, captureSoon, setStep } = attachments;
  const thumbnails = useMemo(() => images.map(({ path }) => ({ attachment: { uri: path } })), [images]);
  const [previewed, setPreviewed] = useState(-1);
  return (
    <>
      <AttachedThumbnail
        type={isScan ? attachmentType.document : attachmentType.image}
        label={documentType ?? t('messagingPage.Uploaded', 'Uploaded')}
        thumbnailList={thumbnails}
        icon={addIcons[source]}
        onIcon={() => captureSoon(source)}
        badgeIcon={<Icon>delete-outline</Icon>}
        onDelete={attachments.remove}
        handleAttachmentPress={setPreviewed}
        onAction={(kind) => setStep(kind === actionTypes.change ? 'documentType' : 'removeAll')}
      />
      <AttachmentPreview
        open={previewed >= 0}
        list={thumbnails}
        clickIndex={previewed}
        onClose={() => setPreviewed(-1)}
        onDelete={attachments.remove}
        onRotate={(position) => void attachments.rotate(position)}
      />
    </>
  );
}

const addIcons = {
  camera: <Icon>add-a-photo</Icon>,
  gallery: <Icon>add-photo-alternate</Icon>,
  scanner: <Icon type="icomoon">scan-document</Icon>,
};

const styles = StyleSheet.create({ select: { marginHorizontal: 16 } });
