/*
 * Shows alerts, snackbars, dialog titles with their actions, and empty states, one for each type,
 * variant or colour. Everything is rendered in place in the page, the dialog parts without a
 * dialog around them. No state is kept, so the buttons change nothing in the gallery.
 */
import { View } from 'react-native';
import { DialogActions } from '../dialogs/DialogActions';
import { DialogTitle } from '../dialogs/DialogTitle';
import { Icon } from '../icons/Icon';
import { Alert } from '../layout/Alert';
import { EmptyState } from '../layout/EmptyState';
import { Snackbar } from '../layout/Snackbar';
import { Sample } from './Sample';
import { say } from './samples';

const press = () => {};

export function Notices() {
  // The plain `default` cases get the short content and the others the long one, so both lengths
  // are seen. For example, the `default` snackbar has the short message, no action and no close
  // button, while `singleLine` has the long message, an action and a close button. Each snackbar
  // stands in its own box of height 120 to keep the three apart. In the same way the `default`
  // dialog pairs the title `activity` with `save`, and `error` pairs `long` with `remove`.
  return (
    <>
      <Sample name="Alert">
        {['info', 'warning', 'error', 'success', ''].map((type) => (
          <Alert
            key={type}
            type={type}
            title={say('activity')}
            message={say('long')}
            action={say('details')}
            close
            closeAlert={false}
          />
        ))}
        <Alert
          message={say('short')}
          actionButtons={[{ title: say('save') }, { title: say('remove') }]}
          closeAlert={false}
        />
      </Sample>
      <Sample name="Snackbar">
        {(['default', 'singleLine', 'longerAction'] as const).map((variant) => (
          <View key={variant} style={{ height: 120 }}>
            <Snackbar
              open
              variant={variant}
              message={say(variant === 'default' ? 'short' : 'long')}
              action={variant === 'default' ? undefined : say('details')}
              closeButtonAvailable={variant !== 'default'}
            />
          </View>
        ))}
      </Sample>
      <Sample name="DialogTitle, DialogActions">
        {['default', 'warning', 'error'].map((type) => (
          <View key={type} style={{ borderWidth: 1, borderColor: '#E0E0E0' }}>
            <DialogTitle
              type={type}
              title={say(type === 'default' ? 'activity' : 'long')}
              onClose={press}
              rightIcon={<Icon>warning</Icon>}
            />
            <DialogActions
              type={type}
              action={say(type === 'default' ? 'save' : 'remove')}
              altAction={say('cancel')}
            />
          </View>
        ))}
      </Sample>
      <Sample name="EmptyState" style={{ gap: 32 }}>
        {(['default', 'info', 'success', 'warning', 'error'] as const).map((color) => (
          <EmptyState
            key={color}
            color={color}
            icon={<Icon>message</Icon>}
            title={say('activity')}
            subtitle={say('long')}
            action={say('save')}
            altAction={say('cancel')}
          />
        ))}
      </Sample>
    </>
  );
}
