import { IconButton } from 'component-kit/basics/IconButton';
import { Typography } from 'component-kit/basics/Typography';
import { Icon } from 'component-kit/icons/Icon';
import { AppBar } from 'component-kit/layout/AppBar';
import { useTheme } from 'component-kit/themes/useTheme';

interface ScannerAppBarProps {
  /** Without a title the torch button stands in the middle. */
  title?: string;
  isTorchOn: boolean;
  onTorch: () => void;
  onBack: () => void;
}

export function ScannerAppBar({ title, isTorchOn, onTorch, onBack }: ScannerAppBarProps) {
  const { palette } = useTheme().colors;
  const torch = (
    <IconButton testID="torchButton" accessibilityLabel="torchButton" color="text" onPress={onTorch}>
      <Icon>{isTorchOn ? 'flash-on' : 'flash-off'}</Icon>
    </IconButton>
  );
  return (
    <AppBar
      placement="center"
      leftComponent={
        <IconButton testID="closeScanner" accessibilityLabel="arrow-back" color="text" onPress={onBack}>
          <Icon>arrow-back</Icon>
        </IconButton>
      }
      centerComponent={
        title ? (
          <Typography variant="h6" style={{ color: palette.primary.main }}>
            {title}
          </Typography>
        ) : (
          torch
        )
      }
      rightComponent={title ? torch : undefined}
    />
  );
}
