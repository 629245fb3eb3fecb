import { Button } from 'component-kit/basics/Button';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { HandOverPage } from './HandOverCountdown';
import { SignOutCountdown, useSignOutChoice } from './SignOutCountdown';

/** Somebody else asks for the driver's vehicle. On a tablet a dialog says so. */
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
