import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { MessageDialog } from '../../core/screens/MessageDialog';
import type { LinkDialogProps } from '../workflowTypes';

/** Tells the driver that his device cannot open what he has tapped. */
export function LinkDialog({ dialogVisible, dialogType, dialogClose }: LinkDialogProps) {
  const t = useTranslate();
  const key = `questionPath.hyperlinkAndShare.${dialogType}`;
  return (
    <MessageDialog
      open={dialogVisible}
      testID="linkDialog"
      title={t(`${key}Title`, "Link can't be opened")}
      message={t(`${key}Desc`, "This link can't be opened because the app is not installed on your device.")}
      onClose={dialogClose}
      closeButtonTestId="noLinkClose"
      action={t(`${key}Action`, 'Got it')}
      actionTestId="noLinkAccept"
      onAction={dialogClose}
    />
  );
}
