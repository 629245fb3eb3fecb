import { Chip } from 'component-kit/basics/Chip';
import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { useTheme } from 'component-kit/themes/useTheme';
import { StyleSheet, View } from 'react-native';

interface DoneItemBlockProps {
  /** The item with the index 0 has the heading above it. */
  index: number;
  title: string;
  subtitle?: string;
  numberOfLines?: number;
}

/** A job or a product that the driver has done in this workflow. */
export function DoneItemBlock({ index, title, subtitle, numberOfLines }: DoneItemBlockProps) {
  const t = useTranslate();
  const { palette } = useTheme().colors;
  return (
    <View>
      <Divider />
      {index === 0 && (
        <View style={styles.heading}>
          <Icon color={palette.action.active}>done</Icon>
          <Typography style={{ color: palette.action.active }}>
            {t('questionPath.doneItems', 'Done items')}
          </Typography>
        </View>
      )}
      <View style={styles.item}>
        <Chip
          label="Done"
          color="success"
          size="small"
          icon={<Icon>done</Icon>}
          containerStyle={styles.chip}
        />
        <Typography variant="body1Semibold">{title}</Typography>
        {subtitle ? (
          <Typography variant="body2" numberOfLines={numberOfLines}>
            {subtitle}
          </Typography>
        ) : null}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  heading: { flexDirection: 'row', alignItems: 'center', gap: 16, paddingVertical: 12 },
  chip: { alignSelf: 'flex-start' },
  item: { gap: 4, paddingStart: 40, paddingVertical: 12 },
});
