import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { EmptyState } from 'component-kit/layout/EmptyState';

/** The planning has nothing that the question could offer. */
export function NothingToPick() {
  const t = useTranslate();
  return (
    <EmptyState
      color="info"
      icon={<Icon>info</Icon>}
      title={t('questionPath.nothingToPick', 'Nothing to choose from')}
      subtitle={t(
        'questionPath.nothingToPickDesc',
        'The planning has no items for this question. You can close the workflow with the cross at the top.',
      )}
    />
  );
}
