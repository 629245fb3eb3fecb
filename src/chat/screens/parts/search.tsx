import { IconButton } from 'component-kit/basics/IconButton';
import { Typography } from 'component-kit/basics/Typography';
import { searchRuns } from 'component-kit/chat/searchRuns';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { TextField } from 'component-kit/inputs/TextField';
import { useTheme } from 'component-kit/themes/useTheme';
import type { ComponentProps } from 'react';
import { StyleSheet, View } from 'react-native';

interface MessagingSearchBarProps {
  value: string;
  onSearch: (text: string) => void;
  onClear: () => void;
  testId?: string;
  autoFocus?: boolean;
}

export function MessagingSearchBar({
  value,
  onSearch,
  onClear,
  testId = 'MessagingSearchBar',
  autoFocus,
}: MessagingSearchBarProps) {
  const t = useTranslate();
  const { tokens } = useTheme().colors;
  return (
    <View testID="MessagingSearchBarView" style={searchBarStyles.row}>
      <TextField
        testID={testId}
        isCompact
        value={value}
        onChangeText={onSearch}
        placeholder={t('messaging2point0.label.search', 'Search')}
        autoCapitalize="none"
        autoCorrect={false}
        autoFocus={autoFocus}
        startAdornment={<Icon color={tokens.icon.secondary}>search</Icon>}
        endAdornment={
          value !== '' && (
            <IconButton testID="clearSearch" onPress={onClear}>
              <Icon color={tokens.primaryAction.default}>close</Icon>
            </IconButton>
          )
        }
        containerStyle={searchBarStyles.field}
      />
    </View>
  );
}

type Variant = ComponentProps<typeof Typography>['variant'];

interface HighlightTextProps {
  text?: string | null;
  /** The search word as plain text, in any case. */
  highlightText?: string;
  variant?: Variant;
  highlightVariant?: Variant;
  id?: string;
}

/** One line of text, in which the search word stands out. */
export function HighlightText({
  text,
  highlightText,
  variant = 'body1',
  highlightVariant = 'body1Bold',
  id,
}: HighlightTextProps) {
  return (
    <Typography testID={id} variant={variant} numberOfLines={1} style={searchBarStyles.line}>
      {searchRuns(text ?? '', highlightText).map((run, index) =>
        run.isHit ? (
          <Typography key={index} testID="searchHit" variant={highlightVariant}>
            {run.text}
          </Typography>
        ) : (
          run.text
        ),
      )}
    </Typography>
  );
}

const searchBarStyles = StyleSheet.create({
  row: { flexDirection: 'row', alignSelf: 'stretch', alignItems: 'center' },
  field: { flex: 1, minWidth: 0 },
  line: { flexShrink: 1, maxWidth: '100%' },
});
