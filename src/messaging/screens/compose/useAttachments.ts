import { useEffect, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { type CapturedFile, captureMedia, findLostMedia } from '@/core/capture/captureMedia';
import { useTakingIn } from '@/core/capture/useTakingIn';
import { BottomsheetCameraTimeout } from '@/core/configuration/options/configurationOptions';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { ImageSource } from '@/core/permissions/permissionLists';
import type { RootState } from '@/core/store/storeTypes';
import { alertNotLoaded } from '@/core/utils/alerts';
import type { AttachedImage } from '@/messaging/data/sendTextMessage';
import { imageSource } from '@/messaging/state/messageConstants';
import { captureFor } from '@/platform/capture/lostPictures';
import { rotateImage } from '@/platform/capture/media';
import { platformKind } from '@/platform/device/platformKind';
import { hideKeyboard } from '@/platform/input/keyboard';

export type Attachments = ReturnType<typeof useAttachments>;

/** The dialog or sheet that is open while the driver attaches something. */
type Step = 'options' | 'documentType' | 'removeAll';

/** Marks pictures that are taken for a message. */
const owner = 'textMessage';

/** Milliseconds that iOS needs in addition to close a full-screen page. */
const pageClosing = 500;

/** The attachments of the message that the driver is writing: pictures, or the pages of one document. */
export function useAttachments(isOnView: boolean) {
  const docScanner = useSelector(({ config }: RootState) => config.atWork.docScanner);
  const canPicture = useSelector(({ config }: RootState) => config.planning.picture.separate === 'Available');
  const canScan = docScanner !== 'NotAvailable';
  const [images, setImages] = useState<readonly AttachedImage[]>([]);
  const [source, setSource] = useState<ImageSource>();
  const [chosenType, setChosenType] = useState<string>();
  const [step, setStep] = useState<Step>();
  const [isSourceOffShown, setSourceOffShown] = useState(false);
  const { isTakingIn, takeIn } = useTakingIn();
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const isScan = source === imageSource.SCANNER;

  useEffect(() => {
    const addLostPictures = async () => {
      const taken = (await findLostMedia(owner)).map(toPicture);
      if (taken.length === 0) return;
      setSource(imageSource.CAMERA);
      setImages((before) => [...before, ...taken]);
    };
    void addLostPictures();
    return () => clearTimeout(timer.current);
  }, []);

  const isSourceOff = source !== undefined && !(isScan ? canScan : canPicture);
  useEffect(() => {
    if (!canScan && !canPicture) setStep(undefined);
    if (!isSourceOff || !isOnView) return;
    setImages([]);
    setSourceOffShown(true);
  }, [canScan, canPicture, isSourceOff, isOnView]);

  const capture = async (from: ImageSource, documentType?: string) => {
    hideKeyboard();
    setSource(from);
    try {
      const taken = await take(from, documentType);
      if (taken.length === 0) return;
      setImages((before) => [...before, ...taken]);
      setStep(undefined);
    } catch (error) {
      logger.error(LogFeatures.MESSAGING, 'MessagesBlock | handleCapture ', error);
      alertNotLoaded();
    }
  };
  /** A phone cannot open the camera while a sheet is closing. */
  const captureSoon = (from: ImageSource, documentType = chosenType, extraDelay = 0) => {
    clearTimeout(timer.current);
    timer.current = setTimeout(
      () => void takeIn(() => capture(from, documentType)),
      BottomsheetCameraTimeout + extraDelay,
    );
  };

  return {
    images,
    isTakingIn,
    source,
    isScan,
    canScan,
    canPicture,
    step,
    setStep,
    chosenType,
    /** Only for scanned pages: a type that was chosen earlier must not name photos. */
    documentType: isScan && images.length > 0 ? chosenType : undefined,
    canAttach: images.length === 0 && (canPicture || docScanner === 'AvailableViaCamScanner'),
    isSourceOffShown,
    hideSourceOff: () => setSourceOffShown(false),
    captureSoon,

    /** Sets the type of the scanned pages. Without pages, starts a scan. */
    chooseType(documentType: string) {
      setChosenType(documentType);
      const isIos = platformKind() === 'ios';
      if (images.length > 0 || isIos) setStep(undefined);
      if (images.length === 0) captureSoon(imageSource.SCANNER, documentType, isIos ? pageClosing : 0);
    },
    closeTypes() {
      clearTimeout(timer.current);
      setStep(undefined);
      if (images.length === 0) setChosenType(undefined);
    },

    /** Turns a picture by 90 degrees, counter-clockwise. */
    async rotate(position: number) {
      const image = images[position];
      if (!image) return;
      await rotateImage(
        image.path,
        -90,
        (path) => {
          // The turned picture is always a JPEG.
          const turned = { path, mime: image.mime.replace(/\/.*/, '/jpeg') };
          setImages((all) => all.map((one) => (one === image ? turned : one)));
        },
        (error) => logger.error(LogFeatures.MESSAGING, 'MESSAGING | Image rotation: ', error),
      );
    },
    remove(position: number) {
      hideKeyboard();
      setImages((all) => all.filter((_, index) => index !== position));
    },
    clear() {
      clearTimeout(timer.current);
      setImages([]);
      setChosenType(undefined);
      setStep(undefined);
    },
  };
}

async function take(source: ImageSource, documentType: string | undefined): Promise<AttachedImage[]> {
  const images =
    source === imageSource.SCANNER
      ? (await captureMedia(source, true, 0, documentType))?.map(toPage)
      : (await captureFor(owner, () => captureMedia(source, true, 0, undefined, false)))?.map(toPicture);
  return images ?? [];
}

const toPicture = ({ path, mime }: CapturedFile): AttachedImage => ({ path, mime });

/** The scanner gives an address in a browser, and a path on a phone. */
const toPage = (path: string) => ({
  path: path.startsWith('/') ? `file://${path}` : path,
  mime: 'document/jpeg',
});
