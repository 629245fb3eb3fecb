import { type RouteProp, useRoute } from '@react-navigation/native';
import { IconButton } from 'component-kit/basics/IconButton';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { type Dispatch, type SetStateAction, useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch } from 'react-redux';
import {
  captureOwner,
  dropCapture,
  formatImages,
  handleCapture,
  isImageLimitExceed,
  keepCapture,
  openGalleryPicker,
} from '@/chat/media/attachments';
import { Media } from '@/chat/state/chatCodes';
import { messagingV2Actions } from '@/chat/state/messagingV2Actions';
import { useTakingIn } from '@/core/capture/useTakingIn';
import { ChatInputBar } from '../compose/ChatInputBar';
import { isDocument, isPicture } from '../compose/sendMessageToSdk';
import { attempt, useChatState } from '../parts/chatHooks';
import { type ChatStack, type PreviewFile, useChatNavigation } from '../parts/chatStack';
import { MessagingHeader } from '../parts/MessagingHeader';
import { messagingListStyles } from '../parts/messagingListStyles';
import { aboveInputBar, ChatSnackbar, PageSnackbar } from '../parts/snackbars';
import { ImagePreviewPager } from './ImagePreviewPager';

const noFiles: readonly PreviewFile[] = [];

/** Shows pictures at full size: those of a message, or those that the driver is about to send. */
export function ImagePreviewPage() {
  const navigation = useChatNavigation();
  const {
    images = noFiles,
    type,
    isPreview = false,
  } = useRoute<RouteProp<ChatStack, 'ImagePreviewPage'>>().params ?? {};
  const [picked, setPicked] = useState(images);
  const [page, setPage] = useState(1);
  // Once a picture is downloaded, its address on the device is in the state.
  const previewed = useChatState(({ mediaPreviewFiles }) => mediaPreviewFiles.images);
  const files = isPreview && previewed.length > 0 ? previewed : picked;
  const isEmpty = files.length === 0;

  const captureAgain = useEffectEvent(async () => {
    const again = type ? await handleCapture(type) : [];
    setPage(1);
    if (again.length > 0) setPicked(again);
    else if (navigation.isFocused()) navigation.goBack();
  });
  useEffect(() => {
    if (isEmpty) void attempt('capture', () => captureAgain());
  }, [isEmpty]);

  const [owner] = useState(captureOwner);
  const isSent = useRef(false);
  const keepUnsent = useEffectEvent(() => {
    if (!isPreview && !isSent.current) keepCapture(owner, { images: picked, type });
  });
  // The driver may tap the notification of a message from somebody else.
  useEffect(() => () => keepUnsent(), []);
  const leave = () => {
    isSent.current = true;
    dropCapture(owner);
    // With another conversation open, this page has gone already, and the way back would lead out of that one.
    if (owner === captureOwner()) navigation.goBack();
  };

  const [title, placeholder] = isPreview
    ? ['pagesNames.preview', 'Preview']
    : type === Media.PDF
      ? ['pagesNames.send', 'Send']
      : ['pagesNames.sendPictures', 'Send pictures'];
  const removeButton = () => (
    <IconButton
      testID="removePicture"
      color="text"
      onPress={() => {
        setPicked(files.filter((_, index) => index !== page - 1));
        setPage(Math.max(1, page - 1));
      }}
    >
      <Icon>delete</Icon>
    </IconButton>
  );

  return (
    <View style={messagingListStyles.page}>
      <MessagingHeader
        title={title}
        placeholder={placeholder}
        isChildPage
        showDivider
        right={!isPreview && type !== Media.PDF && files.length > 1 ? removeButton : undefined}
        // Going back opens the camera or the picker again. A browser may not tell when the driver leaves one of them.
        onBackPress={isPreview || isEmpty ? undefined : () => setPicked(noFiles)}
      />
      <View style={ownStyles.fill}>
        <ImagePreviewPager files={files} page={page} setPage={setPage} />
        {!isPreview && <SendFooter files={files} setFiles={setPicked} type={type} onSend={leave} />}
      </View>
      {isPreview && <ChatSnackbar />}
    </View>
  );
}

interface SendFooterProps {
  files: readonly PreviewFile[];
  setFiles: Dispatch<SetStateAction<readonly PreviewFile[]>>;
  type?: Media;
  onSend: () => void;
}

/** Compresses the attachments on the screen and puts them into the state, ready to be sent. */
function SendFooter({ files, setFiles, type, onSend }: SendFooterProps) {
  const t = useTranslate();
  const dispatch = useDispatch();
  const [checked, setChecked] = useState<{ files: readonly PreviewFile[]; isTooLarge: boolean }>();
  const [showsLimit, setShowsLimit] = useState(false);
  const { isTakingIn, takeIn } = useTakingIn();
  const isChecked = checked?.files === files && files.length > 0;

  useEffect(() => {
    let isCurrent = true;
    void attempt('attachments', async () => {
      const attachments =
        type === Media.PDF ? files.filter(isDocument) : await formatImages(files.filter(isPicture));
      if (!isCurrent) return;
      const isTooLarge = isImageLimitExceed(attachments);
      dispatch(messagingV2Actions.setAttachments(attachments, type));
      setChecked({ files, isTooLarge });
      setShowsLimit(isTooLarge);
    });
    return () => {
      isCurrent = false;
    };
  }, [files, type, dispatch]);

  const addPictures = async () => {
    if (checked?.isTooLarge) return setShowsLimit(true);
    const added = await openGalleryPicker();
    const ready = await formatImages(added);
    // The driver may have removed a picture meanwhile.
    if (ready.length > 0) setFiles((now) => [...now, ...ready]);
  };

  return (
    <>
      <ChatInputBar
        icon="add-photo-alternate"
        onIconClick={() => attempt('add pictures', () => takeIn(addPictures))}
        sendEnabled={!checked?.isTooLarge}
        isPreparing={!isChecked || isTakingIn}
        sourceType={type}
        onSend={onSend}
      />
      <PageSnackbar
        testID="sizeLimitSnackBar"
        open={showsLimit}
        message={t(
          'messaging2point0.message.info.sizeLimitExceed',
          'You are exceeding maximum images size of 25mb',
        )}
        closeButtonAvailable
        bottom={aboveInputBar}
        onClose={() => setShowsLimit(false)}
      />
    </>
  );
}

const ownStyles = StyleSheet.create({ fill: { flex: 1 } });
