import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { type ChoiceBase, SelectedChoice } from 'questionpath';
import { useEffect, useEffectEvent, useMemo, useState } from 'react';
import { useBuffers } from '@/questionpath/overview/useBuffers';
import { serverText } from '@/questionpath/serverText';
import type { ChangeViewProps } from '@/questionpath/workflowTypes';
import { getChoices, getSelection } from './choices';
import { SearchableList } from './SearchableList';

/** A question with a list of answers. A tap on one answers it and goes on. */
export function ChoiceEntryView({
  question,
  lastAnswer,
  containerStyle,
  onChange,
}: ChangeViewProps<ChoiceBase>) {
  const buffers = useBuffers();
  const t = useTranslate();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the texts of the options change with the language
  const items = useMemo(() => getChoices(question, buffers), [question, buffers, t]);
  const [selectedKey, setSelectedKey] = useState(() => {
    const selection = getSelection(items, question, undefined, lastAnswer, buffers);
    return items.some(({ key }) => key === selection) ? selection : undefined;
  });

  const offerSelection = useEffectEvent(() => {
    if (selectedKey === undefined) onChange();
    else onChange(new SelectedChoice(selectedKey, false));
  });
  useEffect(() => offerSelection(), []);

  return (
    <SearchableList
      title={serverText(question.textId) ?? ''}
      items={items}
      selectedItem={selectedKey}
      containerStyle={containerStyle}
      onItemSelected={({ key }) => {
        setSelectedKey(key);
        onChange(new SelectedChoice(key, false), true);
      }}
    />
  );
}
