import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { EmptyState } from 'component-kit/layout/EmptyState';
import { EmptyData } from 'questionpath';
import { useEffect, useEffectEvent } from 'react';

/**
 * Shown when the planning has no items for the question. The office may have withdrawn them while the question waited,
 * so the driver can go on without an answer.
 */
export function NothingToPick({ onSkip }: { onSkip?: (answer: EmptyData) => void }) {
  const t = useTranslate();
  const offerSkip = useEffectEvent(() => onSkip?.(new EmptyData(false)));
  useEffect(() => offerSkip(), []);
  return (
    <EmptyState
      color="info"
      icon={<Icon>info</Icon>}
      title={t('questionPath.nothingToPick', 'Nothing to choose from')}
      subtitle={
        // A driver who can go on need not be told to close the workflow.
        !onSkip &&
        t(
          'questionPath.nothingToPickDesc',
          'The planning has no items for this question. You can close the workflow with the cross at the top.',
        )
      }
    />
  );
}
