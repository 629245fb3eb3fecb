import type { Translate } from 'component-kit/i18n/translate';
import { FontStyleType, InfoMessageType } from 'questionpath';
import type { TextStyle } from 'react-native';

/** The word that tells how severe a message is. */
export function getPrefix(type: InfoMessageType | undefined, translate: Translate): string {
  switch (type) {
    case InfoMessageType.Info:
      return translate('questionPath.details.infoMessageType.info', 'Info');
    case InfoMessageType.Warning:
      return translate('questionPath.details.infoMessageType.warning', 'Warning');
    case InfoMessageType.Critical:
      return translate('questionPath.details.infoMessageType.critical', 'Critical');
    default:
      return '';
  }
}

/** The properties of `Typography` for one piece of the body. */
export function getStyle(fontStyle: FontStyleType): { variant?: 'body1Bold'; style?: TextStyle } {
  const underlined = { style: { textDecorationLine: 'underline' } } as const;
  switch (fontStyle) {
    case FontStyleType.Bold:
      return { variant: 'body1Bold' };
    case FontStyleType.Underline:
      return underlined;
    case FontStyleType.BoldAndUnderline:
      return { variant: 'body1Bold', ...underlined };
    default:
      return {};
  }
}

/** The properties of `Alert` for the title. */
export function getTitleStyle(
  fontStyle: FontStyleType | undefined,
  text: string,
): { title: string } | { message: string } {
  return fontStyle === FontStyleType.Bold ? { title: text } : { message: text };
}
