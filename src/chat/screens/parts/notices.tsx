import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Alert } from 'component-kit/layout/Alert';
import { useTheme } from 'component-kit/themes/useTheme';
import { StyleSheet, View } from 'react-native';
import { gdpr } from '@/chat/state/chatCodes';
import { usePartner } from './avatars';
import { useChatState } from './chatHooks';

/** Whether the other side has left the organisation. */
export const useIsRemovedUser = (): boolean =>
  usePartner(useChatState(({ conversation }) => conversation)).isRemoved;

/** Above the messages: tells that the other side has left, or that older messages have been deleted. */
export function ChatInfoBanner() {
  const t = useTranslate();
  const { secondary } = useTheme().colors.tokens.text;
  const isRemoved = useIsRemovedUser();
  const isDeleted = useChatState(({ conversation }) => conversation.name === gdpr.deleted_user);
  const isCut = useChatState(({ conversation }) => Boolean(conversation.data_retention_last_updated));
  return (
    <>
      {(isRemoved || isDeleted) && (
        <Alert
          testID="connectionAlertMessage"
          type="warning"
          message={t(
            'messaging2point0.gdpr.infoMessage',
            'You cannot send or receive message, because this account is not exist in the organisation anymore.',
          )}
        />
      )}
      {isCut && (
        <Typography variant="body1" style={[styles.retention, { color: secondary }]}>
          {t(
            'messaging2point0.dataRetentionMessage',
            "We have deleted older messages due to your org's retention policy",
          )}
        </Typography>
      )}
      {isCut && <Divider />}
    </>
  );
}

/** The heading of a day. */
export function DateChip({ title, chatFromTop = false }: { title: string; chatFromTop?: boolean }) {
  const { alternate } = useTheme().colors.tokens.surface;
  return (
    <View
      testID="dateChip"
      style={[styles.chip, chatFromTop && styles.fromTop, { backgroundColor: alternate }]}
    >
      <Typography variant="body2">{title}</Typography>
    </View>
  );
}

const styles = StyleSheet.create({
  retention: { textAlign: 'center', marginHorizontal: 16, marginVertical: 12 },
  chip: {
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    minWidth: 64,
    minHeight: 32,
    borderRadius: 16,
    paddingHorizontal: 8,
  },
  fromTop: { marginTop: 9 },
});
