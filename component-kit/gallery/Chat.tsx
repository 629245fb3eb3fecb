/*
 * Shows chat bubbles, message states and a reply preview on fixed messages. The samples are built
 * from a few shared objects, with single fields replaced where another state has to be shown.
 * Progress, status and errors are plain properties and the handlers do nothing, so pressing retry
 * leaves a failed bubble as it is.
 */
import { MessageStatus } from '../chat/MessageStatus';
import { MessageState } from '../chat/messageTypes';
import { ReplyTextBubble } from '../chat/ReplyTextBubble';
import { TextBubble } from '../chat/TextBubble';
import { TextBubbleV2 } from '../chat/TextBubbleV2';
import { Sample } from './Sample';
import { picture, say } from './samples';

const press = () => {};
/**
 * A landscape picture that counts as downloaded. Samples spread it first and then replace fields,
 * since a later field wins: `downloaded: false` gives the state before the download, and a height
 * of 500 against the width of 400 makes it portrait.
 */
const photo = { url: picture, downloaded: true, width: 400, height: 300 };
/**
 * Serves both as the quoted message inside a received bubble and as the content of
 * ReplyTextBubble, so a change here shows in both. The text is long and ends in a link.
 */
const quote = {
  name: say('driver'),
  messageFrom: 'driver',
  messageType: 'text',
  text: `${say('long')} https://example.com/`,
};
/**
 * Goes into the `images` list like a photo, but has a `fileName` and no width or height. A second
 * sample adds `isProtected: true` to a copy.
 */
const pdf = { url: '', fileName: 'delivery-note-2026-03-14-antwerp-4711.pdf', downloaded: true };
/**
 * The bubbles get the time as finished text and not as a date, so nothing here depends on the
 * locale or the clock.
 */
const time = '14 Mar 10:25';

export function Chat() {
  // `Object.values(MessageState)` gives a sent bubble and a MessageStatus for each state, so a new
  // state appears in both samples without a change here. The values are also the keys and have to
  // be unique. One received text holds a link, a phone number and a pair of coordinates, to show
  // how they look in one message. The last bubble's three attachments use the same picture, so
  // only the ids 1, 2 and 3 tell them apart.
  return (
    <>
      <Sample name="TextBubbleV2, received">
        <TextBubbleV2 type="received" name={say('driver')} content={{ text: say('long') }} timeStamp={time} />
        <TextBubbleV2
          type="received"
          roleType="dispatcher"
          favorite
          replyContent={quote}
          content={{ text: `${say('short')} https://example.com/dock/12 +32 3 123 45 67 51.2194,4.4025` }}
          timeStamp={time}
        />
        <TextBubbleV2 type="received" content={{ text: say('short'), images: [photo] }} timeStamp={time} />
        <TextBubbleV2
          type="received"
          content={{ images: [{ ...photo, downloaded: false }] }}
          timeStamp={time}
        />
        <TextBubbleV2
          type="received"
          content={{ images: [{ ...photo, downloaded: false, height: 500 }] }}
          progress={40}
          showProgress
          timeStamp={time}
        />
        <TextBubbleV2 type="received" error onRetry={press} content={{ images: [photo] }} timeStamp={time} />
        <TextBubbleV2 type="received" content={{ images: [pdf] }} timeStamp={time} />
        <TextBubbleV2
          type="received"
          content={{ images: [{ ...pdf, isProtected: true }] }}
          timeStamp={time}
        />
        <TextBubbleV2 type="received" deleted content={{ text: '' }} timeStamp={time} />
      </Sample>
      <Sample name="TextBubbleV2, sent">
        {Object.values(MessageState).map((status) => (
          <TextBubbleV2
            key={status}
            type="send"
            roleType="driver"
            status={status}
            onRetry={press}
            content={{ text: say('short') }}
            timeStamp={time}
          />
        ))}
        <TextBubbleV2
          type="send"
          active
          favorite
          searchWord="12"
          highlighted
          content={{ text: say('long') }}
          timeStamp={time}
        />
        <TextBubbleV2
          type="send"
          showDownloadIcon
          content={{ text: say('short'), images: [photo, photo, photo, photo] }}
          timeStamp={time}
        />
        <TextBubbleV2 type="send" deleted content={{ text: '' }} timeStamp={time} />
      </Sample>
      <Sample name="MessageStatus" row>
        {Object.values(MessageState).map((status) => (
          <MessageStatus key={status} status={status} />
        ))}
      </Sample>
      <Sample name="ReplyTextBubble" style={{ paddingHorizontal: 16 }}>
        <ReplyTextBubble content={quote} onReplyClose={press} />
      </Sample>
      <Sample name="TextBubble">
        <TextBubble
          type="received"
          useNavigation
          favorite
          reply
          onAction={press}
          content={{ message: `${say('long')} https://example.com/ 51.2194,4.4025` }}
          timeStamp={time}
        />
        <TextBubble
          type="sent"
          addressee={say('driver')}
          status="Read"
          onAction={press}
          searchWord="a"
          content={{
            message: say('short'),
            documentType: say('activity'),
            attachmentURL: [1, 2, 3].map((id) => ({
              id,
              attachment: { uri: picture },
              onThumbnailPress: press,
            })),
          }}
          timeStamp={time}
        />
      </Sample>
    </>
  );
}
