import type { TextProvider } from '../collaborators';
import type { ChoiceDetailBase } from '../values/choiceDetails';

/** An option that shows a buffer can do without a text of its own. */
export async function getOptionTextAsync(
  option: ChoiceDetailBase,
  textProvider: TextProvider,
): Promise<string | undefined> {
  return option.textId ? textProvider.getTextByIdAsync(option.textId) : undefined;
}
