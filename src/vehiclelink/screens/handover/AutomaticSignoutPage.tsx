import { Button } from 'component-kit/basics/Button';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { HandOverPage } from './HandOverCountdown';
import { SignOutCountdown, useSignOutChoice } from './SignOutCountdown';

/** On a phone, asks the driver to leave his vehicle to another driver. */
export function AutomaticSignoutPage() {
  const t = useTranslate();
  const { approve, deny, endOfTime } = useSignOutChoice();
  return (
    <HandOverPage
      title={t('automaticSignout.appBarTitle', 'Automatic sign out')}
      buttons={
        <>
          <Button testID="denySignout" variant="outlined" onPress={deny}>
            {t('automaticSignout.denyButtonText', 'Deny sign out')}
          </Button>
          <Button testID="approveSignout" onPress={approve}>
            {t('automaticSignout.approveButtonText', 'Approve sign out')}
          </Button>
        </>
      }
    >
      <SignOutCountdown onComplete={endOfTime} />
    </HandOverPage>
  );
}
