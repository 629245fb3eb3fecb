import type { ChoiceDetailBase } from 'questionpath';

/** An option as the list shows it. */
export interface ChoiceItem {
  /** Its position among all options, also those that are not offered: what the answer names. */
  key: number;
  value: ChoiceDetailBase;
  text: string;
}
