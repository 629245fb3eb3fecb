import { Typography } from 'component-kit/basics/Typography';
import { Icon } from 'component-kit/icons/Icon';
import { useTheme } from 'component-kit/themes/useTheme';
import { StyleSheet, View } from 'react-native';
import { useTexts } from '../../startup/useTexts';
import { checkedRules } from './passwordRules';

interface PasswordChecklistProps {
  password: string;
  /** What is not met yet counts as wrong. */
  isJudged: boolean;
}

export function PasswordChecklist({ password, isJudged }: PasswordChecklistProps) {
  const t = useTexts();
  const { icon, text } = useTheme().colors.tokens;
  return (
    <View style={styles.list}>
      {checkedRules(password, t).map((rule) => {
        const look = rule.isMet ? 'success' : isJudged ? 'error' : 'secondary';
        return (
          <View key={rule.text} style={styles.rule}>
            <Icon fontSize={16} color={icon[look]}>
              {{ success: 'check', error: 'close', secondary: 'remove' }[look]}
            </Icon>
            <Typography variant="body2" style={[styles.text, { color: text[look] }]}>
              {rule.text}
            </Typography>
          </View>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  list: { flexDirection: 'row', flexWrap: 'wrap', alignContent: 'flex-start', minHeight: 96 },
  rule: { flexDirection: 'row', alignItems: 'center', width: '50%', minHeight: 32, gap: 4 },
  text: { flex: 1 },
});
