import { useNavigation } from '@react-navigation/native';
import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { useTheme } from 'component-kit/themes/useTheme';
import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import { HeaderBarHandler } from '@/core/pages/HeaderBarHandler';
import type { PageNavigation } from '@/core/pages/pageRegistry';

interface MessagingHeaderProps {
  /** The key of the title. `placeholder` is its English text. */
  title?: string;
  placeholder?: string;
  isChildPage?: boolean;
  left?: () => ReactElement;
  center?: () => ReactElement;
  right?: () => ReactElement;
  /** Replaces going back. */
  onBackPress?: () => void;
  showDivider?: boolean;
}

/** Sets what the app's header bar shows for a page of the chat. */
export function MessagingHeader({
  title,
  placeholder = '',
  isChildPage = false,
  left,
  center,
  right,
  onBackPress,
  showDivider = false,
}: MessagingHeaderProps) {
  const t = useTranslate();
  const navigation = useNavigation<PageNavigation>();
  return (
    <>
      <HeaderBarHandler
        navigation={navigation}
        title={title && t(title, placeholder)}
        isNested={isChildPage}
        overruleDefaultGoBack={onBackPress !== undefined}
        getLeftComponent={left}
        getCenterComponent={center}
        getRightComponent={right}
        onGoBack={onBackPress}
      />
      {showDivider && <Divider />}
    </>
  );
}

/** The middle of the header: a title, and a line beneath it. */
export function HeaderTitle({ title, subtitle }: { title: string; subtitle?: string }) {
  const { tokens } = useTheme().colors;
  return (
    <View style={styles.titles}>
      <Typography
        testID="headerTitle"
        variant="h6"
        numberOfLines={1}
        style={{ color: tokens.primaryAction.default }}
      >
        {title}
      </Typography>
      {subtitle && (
        <Typography variant="body2" numberOfLines={1} style={{ color: tokens.text.secondary }}>
          {subtitle}
        </Typography>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  titles: { flexShrink: 1, maxWidth: '100%', marginStart: 8, alignItems: 'flex-start' },
});
