import { Chip } from 'component-kit/basics/Chip';
import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { TextBubble } from 'component-kit/chat/TextBubble';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { useTheme } from 'component-kit/themes/useTheme';
import { dateHelper } from 'component-kit/utils/dateHelper';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { useShownPictures } from '@/core/capture/useShownPictures';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { navigationAppLauncher } from '@/core/navigationapps/navigationAppLauncher';
import { useTimeZone } from '@/core/store/selectors';
import type { RootState } from '@/core/store/storeTypes';
import { getDateTime, getDividerDateFormat, getTimeFromCreateDatetime } from '@/core/utils/dateTimeUtils';
import { isFavorite, isInbox, type Message } from '@/messaging/state/Message';
import { bubbleTypes } from '@/messaging/state/messageConstants';
import { addresseeOf, filesOf, getContents } from '@/messaging/state/messagingUtils';
import { openLink } from '@/platform/otherapps/links';

interface MessageRowProps {
  message: Message;
  /** The time of the message above this one. */
  timeBefore?: string;
  isFirstNew: boolean;
  /** Whether the driver is looking at this message as a hit of his search. */
  isHit: boolean;
  /** Whether the bubble is lit, since it blinks after the driver has gone to it. */
  isLit: boolean;
  searchWord?: string;
  onOptions: (message: Message) => void;
}

const noNavigationApp = -1;

/** A bubble, with the date above it if it is the first of its day. */
export const MessageRow = memo(function MessageRow({
  message,
  timeBefore,
  isFirstNew,
  isHit,
  isLit,
  searchWord,
  onOptions,
}: MessageRowProps) {
  const t = useTranslate();
  const { background, info, text } = useTheme().colors.palette;
  const timeZone = useTimeZone();
  const navigationApp = useSelector(({ config }: RootState) => config.planning.navigationApp);
  const { createDatetime: time } = message;
  const beginsDay =
    timeBefore !== undefined &&
    !dateHelper.areDatesOnSameDay(getDateTime(time), getDateTime(timeBefore), timeZone);

  const pictures = useShownPictures(filesOf(message.message).map(({ data: url }) => ({ url })));
  const attachmentURL = pictures.map(({ url: uri }, id) => ({ id, attachment: { uri } }));

  const follow = (link: string, kind: 'url' | 'latlng') => {
    if (kind === 'latlng') {
      const [latitude = '', longitude = ''] = link.split(',');
      navigationAppLauncher.startNavigationWithDeviceConfig(latitude, longitude, navigationApp, t);
    } else {
      openLink(link).catch((error) =>
        logger.error(LogFeatures.MESSAGING, 'MessagesListBlock | onLink', error),
      );
    }
  };
  return (
    <View>
      {beginsDay && (
        <View style={styles.day}>
          <Divider />
          <Typography testID="messageDay" variant="body2" style={[styles.date, { color: text.secondary }]}>
            {getDividerDateFormat(t, time, timeZone)}
          </Typography>
        </View>
      )}
      {isFirstNew && (
        <Chip
          label={t('messagingPage.newMessages', 'New messages')}
          color="info"
          icon={<Icon>info</Icon>}
          containerStyle={[styles.chip, { backgroundColor: info.light }]}
        />
      )}
      <View style={[styles.frame, isLit && { backgroundColor: background.default }]}>
        <TextBubble
          testID="messageBubble"
          type={isInbox(message) ? bubbleTypes.received : bubbleTypes.sent}
          content={{ ...getContents(message.message), attachmentURL }}
          addressee={addresseeOf(message)}
          timeStamp={getTimeFromCreateDatetime(time, timeZone)}
          status={message.messageStatus}
          favorite={isFavorite(message)}
          reply={isInbox(message) && message.relatedMessageId !== null}
          searchWord={searchWord}
          highlighted={isHit}
          useNavigation={Number(navigationApp.action) !== noNavigationApp}
          onLink={follow}
          onAction={() => onOptions(message)}
        />
      </View>
    </View>
  );
});

const styles = StyleSheet.create({
  day: { marginTop: 8 },
  date: { alignSelf: 'flex-start', marginStart: 16, marginTop: 8 },
  chip: { alignSelf: 'center', margin: 8 },
  frame: { paddingVertical: 8, paddingHorizontal: 16 },
});
