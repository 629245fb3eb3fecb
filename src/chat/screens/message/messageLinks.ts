import type { LinkKind } from 'component-kit/links/findLinks';
import { getUserMapsPreference } from '@/chat/cache/loginRows';
import { chatLog } from '@/chat/chatLog';
import { isMapApplicationSupported } from '@/chat/isMapApplicationSupported';
import { messagingV2Actions } from '@/chat/state/messagingV2Actions';
import { escapeLinkLabel, isMapAppName, openRequestedMap } from '@/core/navigationapps/mapAppLinks';
import { i18n } from '@/core/startup/i18n';
import type { AppThunk } from '@/core/store/storeTypes';
import { failureText } from '@/core/utils/failures';
import { platformKind } from '@/platform/device/platformKind';
import { openLink } from '@/platform/otherapps/links';

/** The kinds of link that a bubble finds in its text. */
export const AutoLinkType = {
  LOCATION: 'latlng',
  URL: 'url',
  EMAIL: 'email',
  PHONE: 'phone',
  NUMBER: 'custom',
} as const;

/** Follows a link in a message's text. Resolves with a location when the driver has to choose the app for it. */
export const followLink =
  (address: string, kind: LinkKind, text: string): AppThunk<Promise<string | undefined>> =>
  async (dispatch) => {
    if (kind !== AutoLinkType.LOCATION) {
      await open(kind === AutoLinkType.NUMBER ? `tel:${address}` : address);
      return undefined;
    }
    const [latitude = Number.NaN, longitude = Number.NaN] = (address.split('query=')[1] ?? '')
      .split(',')
      .map(Number.parseFloat);
    const position = `${latitude},${longitude}`;

    if (text.toLowerCase().includes('bestroute')) {
      dispatch(messagingV2Actions.showTolmarNavigation({ latitude, longitude }));
    } else if (platformKind() === 'android') {
      const label = escapeLinkLabel(text).replaceAll('(', '%28').replaceAll(')', '%29');
      await open(`geo:${position}?q=${position}(${label})`);
    } else {
      const app = await getUserMapsPreference();
      const none = i18n.t('setting.none', 'None');
      if (!isMapAppName(app) || !(await isMapApplicationSupported(app, latitude, longitude, none))) {
        return `${position},${text}`;
      }
      openRequestedMap(app, latitude, longitude, text);
    }
    return undefined;
  };

function open(link: string): Promise<void> {
  return openLink(link).catch((error) => chatLog.error('An error occurred ', failureText(error)));
}
