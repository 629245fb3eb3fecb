/** Prepares the attachments of a send request. */
import { keepFile } from '@/core/capture/keepFile';
import { newUuid } from '@/core/utils/uuid';
import { pathOf } from '@/platform/files/storedFiles';
import { chatLog } from '../chatLog';
import { getDirectoryPath, nameForMessage } from '../media/chatFolders';
import type { PickedPicture, PictureUpload, SendRequest } from '../state/chatTypes';

type Picture = Partial<Omit<PickedPicture, 'downloaded'>> & { type?: string; downloaded?: number | boolean };

type FileOptions = Pick<
  PictureUpload['fileOptions'],
  'msgId' | 'caption' | 'groupId' | 'totalAttachments'
> & {
  fileSize?: number;
  thumbImage?: string;
  isProtected?: boolean;
};

/**
 * One batch: each picture has its own message id, all share a group id, and the last has the caption. Nothing without
 * pictures.
 */
export function getUploadImageFiles(
  caption: string,
  pictures?: readonly (Picture & { url: string })[],
): PictureUpload[] | undefined {
  if (!pictures) return void chatLog.error('Messaging SDK getUploadImageFiles | exception ', 'No pictures');
  const groupId = newUuid();
  return pictures.map((picture, index) =>
    SendImagesAdapter({
      ...picture,
      uri: picture.url,
      fileOptions: {
        msgId: newUuid(),
        caption: index === pictures.length - 1 ? caption : '',
        fileSize: picture.size,
        groupId,
        totalAttachments: pictures.length,
      },
    }),
  );
}

export function SendImagesAdapter(
  picture: Picture & { uri: string; fileOptions: FileOptions },
): PictureUpload {
  const { width, height, uri, name, downloaded } = picture;
  const { fileSize = 0, thumbImage = '', isProtected = false, ...options } = picture.fileOptions;
  return {
    width,
    height,
    type: picture.type ?? picture.mime,
    uri,
    name,
    downloaded,
    size: fileSize,
    fileOptions: { ...options, fileName: name, thumbImage, isProtected },
  };
}

/**
 * Copies the files of the request into the media directory: those of a camera or chooser may be gone by the time the
 * network is back.
 */
export async function keepAttachments(request: SendRequest): Promise<SendRequest> {
  const { file, options, msgId } = request;
  const images = await Promise.all(
    request.images.map(async (image) => ({
      ...image,
      uri: await keep(image.uri, image.fileOptions.msgId, image.name),
    })),
  );
  if (!file.uri) return { ...request, images };
  const uri = await keep(file.uri, options.msgId ?? msgId, file.name);
  return { ...request, images, file: { ...file, uri, path: uri } };
}

async function keep(uri: string, msgId: string, name: string | undefined): Promise<string> {
  const folder = getDirectoryPath();
  if (pathOf(uri).startsWith(`${folder}/`)) return uri;
  try {
    // Only the end of the name is kept: it tells the kind of file, and a whole name may be too long.
    return await keepFile(uri, folder, nameForMessage(msgId, name?.slice(-60)));
  } catch (error) {
    chatLog.error('keepAttachments | exception | ', error);
    return uri;
  }
}
