import { AlphaNumericEntry } from 'questionpath';
import { useMemo } from 'react';
import type { AlphaNumericEntryViewProps } from '../../workflowTypes';
import { AlphaNumericEntryView } from '../AlphaNumericEntryView';
import { getTypedText } from '../capture/getTypedText';

interface CustomerFieldProps
  extends Pick<
    AlphaNumericEntryViewProps,
    'label' | 'placeholder' | 'testID' | 'onFocus' | 'onBlur' | 'onNewLine'
  > {
  /** How the form wants it written. */
  field: AlphaNumericEntry | undefined;
  text: string;
  onChangeText: (text: string) => void;
}

/** Nobody has to fill it in, but what is written has to be right. */
export function CustomerField({ field, text, onChangeText, ...others }: CustomerFieldProps) {
  const question = useMemo(
    () => Object.assign(new AlphaNumericEntry(field?.id ?? 0), field, { canBeEmpty: true }),
    [field],
  );
  return (
    <AlphaNumericEntryView
      {...others}
      question={question}
      feedback={{ entryData: text || undefined }}
      onChange={(answer) => onChangeText(getTypedText(answer))}
    />
  );
}
