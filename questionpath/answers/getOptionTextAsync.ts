import type { TextProvider } from '../collaborators/TextProvider';
import type { ChoiceDetailBase } from '../values/ChoiceDetailBase';

/** An option that shows a buffer can do without a text of its own. */
export async function getOptionTextAsync(
  option: ChoiceDetailBase,
  textProvider: TextProvider,
): Promise<string | undefined> {
  return option.textId ? textProvider.getTextByIdAsync(option.textId) : undefined;
}
