import { IconButton } from 'component-kit/basics/IconButton';
import { Typography } from 'component-kit/basics/Typography';
import { Icon } from 'component-kit/icons/Icon';
import { AppBar } from 'component-kit/layout/AppBar';
import { useTheme } from 'component-kit/themes/useTheme';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { QuestionPathHeaderSearchBar } from './QuestionPathHeaderSearchBar';

export interface CustomAppBarProps {
  title?: string;
  /** Closes the page. */
  icon?: ReactNode;
  onClose?: () => void;
  /** An arrow takes the place of the icon. */
  onBack?: () => void;
  /** A search field takes the place of the title. */
  showSearchBar?: boolean;
}

export function CustomAppBar({ title, icon, onClose, onBack, showSearchBar }: CustomAppBarProps) {
  const { palette } = useTheme().colors;
  const leftComponent = onBack ? <BackButton onPress={onBack} /> : icon && closeButton(icon, onClose);
  return (
    <View style={styles.bar}>
      <AppBar
        color="default"
        placement="left"
        leftComponent={leftComponent}
        centerComponent={
          showSearchBar ? (
            <QuestionPathHeaderSearchBar />
          ) : (
            <Typography
              variant="h6"
              numberOfLines={2}
              style={[{ color: palette.primary.main }, !leftComponent && styles.alone]}
            >
              {title}
            </Typography>
          )
        }
      />
    </View>
  );
}

const BackButton = ({ onPress }: { onPress?: () => void }) => (
  <IconButton testID="backModalButton" accessibilityLabel="arrow-back" color="text" onPress={onPress}>
    <Icon>arrow-back</Icon>
  </IconButton>
);

const closeButton = (icon: ReactNode, onClose?: () => void) => (
  <IconButton testID="leftModalButton" accessibilityLabel="leftModalButton" color="text" onPress={onClose}>
    {icon}
  </IconButton>
);

const styles = StyleSheet.create({
  // The bar shrinks in a low window, in favour of the page below it.
  bar: { flexShrink: 1, overflow: 'hidden' },
  // Aligned with the content of the page.
  alone: { marginStart: 8 },
});

/** A search field as a bar of its own. */
export function QPSearchbar({ onBack }: { onBack?: () => void }) {
  return (
    <AppBar
      color="default"
      placement="left"
      leftComponent={<BackButton onPress={onBack} />}
      centerComponent={<QuestionPathHeaderSearchBar />}
    />
  );
}
