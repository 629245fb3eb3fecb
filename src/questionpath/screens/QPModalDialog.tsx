import { IconButton } from 'component-kit/basics/IconButton';
import { Typography } from 'component-kit/basics/Typography';
import { Icon } from 'component-kit/icons/Icon';
import { AppBar } from 'component-kit/layout/AppBar';
import { Overlay } from 'component-kit/overlay/Overlay';
import { useTheme } from 'component-kit/themes/useTheme';
import { StyleSheet, View } from 'react-native';
import type { QPModalDialogProps } from '../workflowTypes';

// Placeholder: without the search field and the safe area.
export function QPModalDialog({
  children,
  title,
  icon,
  onClose,
  onBack,
  visible = true,
  showAppBar = true,
}: QPModalDialogProps) {
  const { palette } = useTheme().colors;
  if (!visible) return null;
  return (
    <Overlay onRequestClose={onClose}>
      <View style={[styles.window, { backgroundColor: palette.background.paper }]}>
        {showAppBar && (
          <AppBar
            leftComponent={
              (onBack || icon) && (
                <IconButton testID="leftModalButton" color="text" onPress={onBack ?? onClose}>
                  {onBack ? <Icon>arrow-back</Icon> : icon}
                </IconButton>
              )
            }
            centerComponent={
              <Typography variant="h6" style={{ color: palette.primary.main }}>
                {title}
              </Typography>
            }
          />
        )}
        {children}
      </View>
    </Overlay>
  );
}

const styles = StyleSheet.create({ window: { flex: 1 } });
