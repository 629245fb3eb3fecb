import { PdfPreviewer } from 'component-kit/attachments/PdfPreviewer';
import { Chip } from 'component-kit/basics/Chip';
import { IconButton } from 'component-kit/basics/IconButton';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { CircularProgress } from 'component-kit/indicators/CircularProgress';
import { LabelCircularProgress } from 'component-kit/indicators/LabelCircularProgress';
import { type ComponentType, lazy, Suspense, useEffect, useRef, useState } from 'react';
import { Image, ScrollView, type ScrollViewInstance, StyleSheet, View, type ViewStyle } from 'react-native';
import { useDispatch } from 'react-redux';
import type { PictureRecord } from '@/chat/state/chatTypes';
import { useShownPictures } from '@/core/capture/useShownPictures';
import type { AppDispatch } from '@/core/store/storeTypes';
import { isDocument } from '../compose/sendMessageToSdk';
import { downloadFiles } from '../message/messageActions';
import { useChatState, useDelay } from '../parts/chatHooks';
import type { PreviewFile } from '../parts/chatStack';
import type { PinchZoomImageProps } from './PinchZoomImage';

interface ImagePreviewPagerProps {
  files: readonly PreviewFile[];
  /** The number of the page, from 1. */
  page: number;
  setPage: (page: number) => void;
}

interface Size {
  width: number;
  height: number;
}

/** Milliseconds without movement after which a swipe has ended: a browser does not report that. */
const swipeRest = 120;
const margin = 16;
/** The pages run from left to right in every language. */
const inOrder: ViewStyle = { direction: 'ltr' };

/** One picture at a time. A swipe turns the page. */
export function ImagePreviewPager({ files, page, setPage }: ImagePreviewPagerProps) {
  const t = useTranslate();
  const pager = useRef<ScrollViewInstance>(null);
  const afterSwipe = useDelay(swipeRest);
  const [size, setSize] = useState<Size>({ width: 0, height: 0 });
  const [isZoomed, setZoomed] = useState(false);
  const { width } = size;

  // biome-ignore lint/correctness/useExhaustiveDependencies: a removed picture moves the others
  useEffect(
    () => pager.current?.scrollTo({ x: (page - 1) * width, animated: true }),
    [page, width, files.length],
  );

  const turnTo = (index: number) => setPage(Math.min(Math.max(index + 1, 1), files.length));
  return (
    <View
      style={[styles.pager, inOrder]}
      {...{ dir: 'ltr' }}
      // Behind another page, this one has no size.
      onLayout={({ nativeEvent: { layout } }) =>
        layout.width > 0 && setSize({ width: layout.width, height: layout.height })
      }
    >
      <ScrollView
        ref={pager}
        testID="imagePager"
        // With the focus, the arrow keys turn the pages too.
        tabIndex={0}
        horizontal
        pagingEnabled
        bounces={false}
        scrollEnabled={!isZoomed}
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={32}
        onScroll={({ nativeEvent: { contentOffset } }) =>
          afterSwipe.start(() => turnTo(Math.round(contentOffset.x / width)))
        }
        style={StyleSheet.absoluteFill}
      >
        {files.map((file, index) => (
          <View key={keyOf(file)} testID="mediaPreviewItem" style={[styles.item, size]}>
            {/* Only the pages beside the one on view: a picture at full size takes much memory. */}
            {Math.abs(index + 1 - page) <= 1 && width > 0 && (
              <MediaPreviewItem
                file={file}
                box={{ width: width - 2 * margin, height: size.height - 2 * margin }}
                onZoom={setZoomed}
                onSwipe={(step) => turnTo(index + step)}
              />
            )}
          </View>
        ))}
      </ScrollView>
      {files.length === 0 && <CircularProgress />}
      {files.length > 1 && (
        <Chip
          testID="imageCount"
          size="small"
          label={t('messaging2point0.label.imageCount', '{{page}} of {{total}}', {
            page,
            total: files.length,
          })}
          containerStyle={styles.counter}
        />
      )}
    </View>
  );
}

const keyOf = (file: PreviewFile) =>
  isDocument(file) ? file.uri : ('msg_id' in file && file.msg_id) || file.url;

interface ItemProps<File> extends Pick<PinchZoomImageProps, 'onSwipe'> {
  file: File;
  box: Size;
  /** Tells whether the picture is enlarged: a swipe then moves the picture instead of turning the page. */
  onZoom: (isZoomed: boolean) => void;
}

function MediaPreviewItem({ file, ...looks }: ItemProps<PreviewFile>) {
  if (!isDocument(file)) return <DownloadableZoomImage file={{ file_url: '', ...file }} {...looks} />;
  return <PdfPreviewer fileName={file.name} isProtected={file.isProtected} />;
}

/** A picture that is not on the device yet: a small preview, and the button that fetches the file. */
function DownloadableZoomImage({ file, box, ...gestures }: ItemProps<PictureRecord>) {
  const dispatch = useDispatch<AppDispatch>();
  const conversationId = useChatState(({ mediaPreviewFiles }) => mediaPreviewFiles.conversationId);
  const [shown] = useShownPictures([file]);
  const [progress, onProgress] = useState(-1);
  const [isLoading, onLoading] = useState(false);

  if (file.downloaded) {
    const picture = (
      <Image testID="previewPicture" source={{ uri: shown?.url }} resizeMode="contain" style={box} />
    );
    return (
      <Suspense fallback={picture}>
        <PinchZoomImage {...gestures}>{picture}</PinchZoomImage>
      </Suspense>
    );
  }
  return (
    <>
      <Image
        source={{ uri: `data:image/png;base64, ${file.thumb ?? ''}` }}
        resizeMode="contain"
        style={box}
      />
      <View style={[StyleSheet.absoluteFill, styles.item]}>
        {isLoading ? (
          <LabelCircularProgress value={progress} />
        ) : (
          <IconButton
            testID="downloadPicture"
            color="contained"
            size="xlarge"
            onPress={() => dispatch(downloadFiles(conversationId, [file], { onProgress, onLoading }, true))}
          >
            <Icon>get-app</Icon>
          </IconButton>
        )}
      </View>
    </>
  );
}

/** Loaded on demand, since it brings a large gesture library that nothing else here needs. */
const PinchZoomImage = lazy<ComponentType<PinchZoomImageProps>>(() =>
  import('./PinchZoomImage').then(
    (module) => ({ default: module.PinchZoomImage }),
    // A browser that went offline cannot load the library. The picture is shown without zoom.
    () => ({ default: ({ children }: PinchZoomImageProps) => children }),
  ),
);

const styles = StyleSheet.create({
  pager: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  item: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  counter: { position: 'absolute', bottom: 16, alignSelf: 'center' },
});
