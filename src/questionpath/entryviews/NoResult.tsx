import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { EmptyState } from 'component-kit/layout/EmptyState';

/** Nothing in the list holds what the driver searches for. */
export function NoResult() {
  const t = useTranslate();
  return (
    <EmptyState
      color="info"
      icon={<Icon>info</Icon>}
      title={t('questionPath.noResultFound', 'No result found')}
      subtitle={t('questionPath.noResultDesc', "We can't find any item matching your search")}
    />
  );
}
