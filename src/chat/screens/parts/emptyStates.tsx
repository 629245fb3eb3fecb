import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { EmptyState, type EmptyStateProps } from 'component-kit/layout/EmptyState';
import { StyleSheet, View } from 'react-native';
import { PageNames } from '@/core/pages/PageNames';
import { useChatState, useIsOnline } from './chatHooks';
import { messagingListStyles } from './messagingListStyles';

interface MessagingEmptyStateProps {
  title: string;
  subtitle?: string;
  icon?: string;
  color?: EmptyStateProps['color'];
  /** The text of the button that runs `action`. */
  button?: string;
  action?: () => void;
  isConnectionFailed?: boolean;
  /** The page on which the view stands. */
  parentComponentReference?: string;
}

/** Fills an empty list. The list of conversations does not count as empty while it is still being fetched. */
export function MessagingEmptyState({
  title,
  subtitle,
  icon,
  color = 'info',
  button,
  action,
  isConnectionFailed = false,
  parentComponentReference = '',
}: MessagingEmptyStateProps) {
  const t = useTranslate();
  const isOnline = useIsOnline();
  const isWaiting = useChatState(
    ({ sdkSyncState: { registered, recentChat }, groups }) =>
      parentComponentReference === PageNames.Conversations &&
      (!registered || !recentChat || groups.length > 0),
  );
  return (
    <View style={messagingListStyles.centred}>
      <EmptyState
        testID="EmptyState"
        title={
          isWaiting && isOnline && !isConnectionFailed ? t('messaging2info.loading', 'Loading...') : title
        }
        subtitle={isWaiting ? ' ' : subtitle}
        icon={icon && <Icon>{icon}</Icon>}
        color={color}
        action={button}
        onAction={() => action?.()}
        containerStyle={emptyStateStyles.view}
      />
    </View>
  );
}

interface MessagingErrorStateProps {
  onRetryAction: () => void;
  connectionFailed?: boolean;
}

export function MessagingErrorState({ onRetryAction, connectionFailed = false }: MessagingErrorStateProps) {
  const t = useTranslate();
  return (
    <MessagingEmptyState
      title={t(
        'messaging2point0.message.error.loading',
        'An error occurred while loading.\n Please try again',
      )}
      icon="error-outline"
      color="error"
      button={t('messaging2point0.action.reload', 'Reload')}
      action={onRetryAction}
      isConnectionFailed={connectionFailed}
    />
  );
}

const emptyStateStyles = StyleSheet.create({ view: { padding: 24 } });
