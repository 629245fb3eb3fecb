import { ButtonGroup } from 'component-kit/basics/ButtonGroup';
import { Typography } from 'component-kit/basics/Typography';
import { useTranslate } from 'component-kit/i18n/TranslateContext';
import { Icon } from 'component-kit/icons/Icon';
import { StyleSheet, View } from 'react-native';
import { Rating } from '../../overview/Rating';

interface RatingButtonsProps {
  rating: Rating;
  onRate: (rating: Rating) => void;
}

export function RatingButtons({ rating, onRate }: RatingButtonsProps) {
  const t = useTranslate();
  const text = (key: string, english: string) =>
    t(`planningPage.workflow.setSignaturePage.feedbackOptions.${key}`, english);
  const options = [
    { value: Rating.Good, icons: ['thumb-up'], label: text('good', 'Good') },
    { value: Rating.Neutral, icons: ['thumb-up', 'thumb-down'], label: text('average', 'Average') },
    { value: Rating.Bad, icons: ['thumb-down'], label: text('bad', 'Bad') },
  ];
  return (
    <ButtonGroup
      testID="customerRating"
      selectedIndex={options.findIndex(({ value }) => value === rating)}
      onPress={(index) => onRate(options[index]?.value ?? rating)}
      buttons={options.map(({ icons, label }) => ({
        element: () => (
          <View style={styles.option}>
            <View style={styles.icons}>
              {icons.map((icon) => (
                <Icon key={icon}>{icon}</Icon>
              ))}
            </View>
            <Typography variant="body2">{label}</Typography>
          </View>
        ),
      }))}
    />
  );
}

const styles = StyleSheet.create({
  option: { alignItems: 'center', gap: 4 },
  icons: { flexDirection: 'row', gap: 4 },
});
