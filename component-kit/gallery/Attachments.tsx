/*
 * Shows the attachment components in several variants, all on fixed sample data. Nothing here
 * keeps state and the handlers do nothing, so a press on a thumbnail or its badge leaves the lists
 * as they are.
 */
import { View } from 'react-native';
import { AttachedThumbnail } from '../attachments/AttachedThumbnail';
import { PdfPreviewer } from '../attachments/PdfPreviewer';
import { ProtectedPdfPreview } from '../attachments/ProtectedPdfPreview';
import { Thumbnail } from '../attachments/Thumbnail';
import { Icon } from '../icons/Icon';
import { Sample } from './Sample';
import { picture, say } from './samples';

const press = () => {};
/**
 * A long name, which the previewers have to fit into a width of 188.
 */
const fileName = 'delivery-note-2026-03-14-antwerp-4711.pdf';

export function Attachments() {
  // Seven entries, with the one PDF at index 2 among pictures, so both kinds appear in one list.
  // The plain and the wrapping sample share it.
  const list = [picture, picture, 'scan.pdf', picture, picture, picture, picture].map((attachment) => ({
    attachment,
  }));
  // Spread first into each AttachedThumbnail, so a property written after it would win over the
  // shared one.
  const actions = { onDelete: press, onAction: press, handleAttachmentPress: press, onIcon: press };
  // The second AttachedThumbnail gets an empty list to show its state without attachments. The
  // negative margin makes the first sample 16 wider on each side. ProtectedPdfPreview gets a fixed
  // height as well as a width, while the two PdfPreviewers are limited in width only.
  return (
    <>
      <Sample name="AttachedThumbnail" style={{ marginHorizontal: -16 }}>
        <AttachedThumbnail
          {...actions}
          type="document"
          label={say('activity')}
          thumbnailList={list}
          icon={<Icon>photo-camera</Icon>}
          badgeIcon={<Icon>delete-outline</Icon>}
        />
        <AttachedThumbnail
          {...actions}
          label={say('place')}
          thumbnailList={[]}
          icon={<Icon>photo-camera</Icon>}
        />
      </Sample>
      <Sample name="AttachedThumbnail, wrapping">
        <AttachedThumbnail
          {...actions}
          wrapThumbnails
          type="document"
          label={say('place')}
          thumbnailList={list}
          badgeIcon={<Icon>close</Icon>}
        />
      </Sample>
      <Sample name="Thumbnail" row>
        <Thumbnail thumbnail={picture} badgeIcon={<Icon>close</Icon>} onDelete={press} onThumbnail={press} />
        <Thumbnail thumbnail={picture} size="medium" onThumbnail={press} />
      </Sample>
      <Sample name="PdfPreviewer, ProtectedPdfPreview" row>
        <View style={{ width: 188 }}>
          <PdfPreviewer fileName={fileName} />
        </View>
        <View style={{ width: 188 }}>
          <PdfPreviewer fileName={fileName} isProtected />
        </View>
        <View style={{ width: 188, height: 200 }}>
          <ProtectedPdfPreview onClickHandler={press} />
        </View>
      </Sample>
    </>
  );
}
