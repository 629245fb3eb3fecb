import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { BottomSheet } from 'component-kit/sheets/BottomSheet';
import { useEffect, useEffectEvent, useState } from 'react';
import { useDispatch } from 'react-redux';
import { updateUserMapsPreference } from '@/chat/cache/loginRows';
import { chatLog } from '@/chat/chatLog';
import { snackBarTypes } from '@/chat/state/chatCodes';
import { messagingV2Actions } from '@/chat/state/messagingV2Actions';
import {
  escapeLinkLabel,
  mapsSchemes,
  mapsSupportedApplicationsName,
  openRequestedMap,
} from '@/core/navigationapps/mapAppLinks';
import { failureText } from '@/core/utils/failures';
import { canOpenLink } from '@/platform/otherapps/links';
import { attempt } from '../parts/chatHooks';

interface MapsAppChooserProps {
  /** Latitude, longitude and a label, joined by commas. */
  inputLocation: string;
  /** Called when an app was opened, there is none, or the driver wants none. */
  onClose: () => void;
}

/** Opens a position in a map app of the phone, and asks which one if there are several. */
export function MapsAppChooser({ inputLocation, onClose }: MapsAppChooserProps) {
  const t = useTranslate();
  const dispatch = useDispatch();
  const [apps, setApps] = useState<string[]>([]);
  const { latitude, longitude, label } = readLocation(inputLocation);
  const open = (app: string) => openRequestedMap(app, latitude, longitude, label, onClose);

  const take = useEffectEvent(([first, ...others]: string[]) => {
    if (!first) {
      dispatch(messagingV2Actions.setChatBlockSnackbarState(snackBarTypes.noMapApplication, true));
      onClose();
    } else if (others.length === 0) open(first);
    else setApps([first, ...others]);
  });
  useEffect(() => void findApps(inputLocation).then((found) => take(found)), [inputLocation]);

  return (
    <BottomSheet
      rounded
      testID="mapsSuggestionBottomSheetId"
      open={apps.length > 0}
      title={t('messaging2point0.maps.OpenWith', 'Open with')}
      menuItemList={apps.map((title) => ({ title }))}
      isSuggestionRequest
      showJustOnceAlwaysButtons
      onClose={onClose}
      onButtonPress={(chosen, always) => {
        if (!chosen) return;
        if (always) void attempt('maps preference', () => updateUserMapsPreference(chosen.title));
        open(chosen.title);
      }}
    />
  );
}

function readLocation(location: string) {
  const [latitude = '', longitude = '', label = ''] = location.split(',');
  return { latitude: Number.parseFloat(latitude), longitude: Number.parseFloat(longitude), label };
}

async function findApps(location: string): Promise<string[]> {
  const { latitude, longitude, label } = readLocation(location);
  const whole = escapeLinkLabel(location);
  const names = mapsSupportedApplicationsName;
  const probes = {
    [names.Apple]: `${mapsSchemes.APPLE}0,0?q=${escapeLinkLabel(label)}@${whole}`,
    [names.Google]: `${mapsSchemes.GOOGLE}?q=${whole}`,
    [names.HereWeGo]: `${mapsSchemes.HERE_WEGO_APP_SCHEMA}coordinate?latitude=${latitude}&longitude=${longitude}&zoom=16`,
    [names.Waze]: `${mapsSchemes.WAZE}?ll=${latitude},${longitude}&zoom=16&navigate=yes`,
    [names.Sygic]: `${mapsSchemes.SYGIC}coordinate=${longitude},${latitude}&zoom=16`,
  };
  const found: string[] = [];
  try {
    for (const [name, link] of Object.entries(probes)) if (await canOpenLink(link)) found.push(name);
  } catch (error) {
    chatLog.error('maps options | exception | ', failureText(error));
  }
  return found;
}
