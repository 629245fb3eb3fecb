/*
 * Fixed styles for a card's description and its action buttons, which wrap onto further lines.
 */
import { viewStyle } from './styleOf';

export const cardFooterTheme = {
  descriptionContainerStyle: viewStyle({ margin: 16 }),
  actionButtonContainerStyle: viewStyle({
    flexDirection: 'row',
    flexWrap: 'wrap',
    marginVertical: 8,
    marginHorizontal: 16,
  }),
  actionButtonStyle: viewStyle({ marginStart: 8 }),
};
