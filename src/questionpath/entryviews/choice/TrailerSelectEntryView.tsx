import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { type TrailerSelectEntry, TrailerSelection } from 'questionpath';
import { useEffect, useEffectEvent, useMemo, useState } from 'react';
import { serverText } from '@/questionpath/serverText';
import type { ChangeViewProps } from '@/questionpath/workflowTypes';
import { trailerModule } from '@/vehiclelink/trailerModule';
import { useLoad } from '../useLoad';
import { SearchableList } from './SearchableList';

/** Which trailer the driver takes. He may name another one where the question allows it. */
export function TrailerSelectEntryView({
  question,
  lastAnswer,
  containerStyle,
  onChange,
}: ChangeViewProps<TrailerSelectEntry>) {
  const t = useTranslate();
  const [trailers, setTrailers] = useState<readonly string[]>([]);
  useLoad(async () => setTrailers(await trailerModule.getTrailerList()));

  const otherName = question.onOther && t('questionPath.details.other', 'Other');
  const items = useMemo(() => {
    const names = otherName === undefined ? trailers : [...trailers, otherName];
    return names.map((text, index) => ({ key: String(index), text, isOther: index === trailers.length }));
  }, [trailers, otherName]);

  const earlier = lastAnswer as Partial<TrailerSelection> | undefined;
  const [picked, setPicked] = useState<Partial<TrailerSelection> | undefined>(earlier);
  // The free choice is listed before the trailers are loaded, and its index then changes. So the picked item is found
  // by its text.
  const selectedKey = items.find(({ text }) => text === picked?.selectedTrailer)?.key;

  const offerAnswer = useEffectEvent(() => {
    const { selectedTrailer, isOnOtherSelection = false } = earlier ?? {};
    if (selectedTrailer !== undefined)
      onChange(new TrailerSelection(selectedTrailer, isOnOtherSelection, false));
  });
  useEffect(() => offerAnswer(), []);

  return (
    <SearchableList
      title={serverText(question.textId) ?? ''}
      items={items}
      selectedItem={selectedKey}
      containerStyle={containerStyle}
      onItemSelected={({ text, isOther }) => {
        const answer = new TrailerSelection(text, isOther, false);
        setPicked(answer);
        onChange(answer);
      }}
    />
  );
}
