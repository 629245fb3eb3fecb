import { StyleSheet, View } from 'react-native';
import { Typography } from '../basics/Typography';
import { useTheme } from '../themes/useTheme';

interface MarkerLabelProps {
  isLarge: boolean;
  children: string;
}

/** A text that is legible on any map. Each of its four layers has a light shadow towards another corner. */
export function MarkerLabel({ isLarge, children }: MarkerLabelProps) {
  const theme = useTheme();
  const { label, shadowStyle, shadowStyle1, shadowStyle2, shadowStyle3 } = theme.Marker;
  const variant = isLarge ? 'body1Bold' : 'body2Semibold';
  return (
    <View>
      <Typography variant={variant} style={label(theme)}>
        {children}
      </Typography>
      {/* The properties of a shadow only work together within one style. */}
      <View aria-hidden style={shadowStyle}>
        {[shadowStyle1, shadowStyle2, shadowStyle3].map((corner, index) => (
          <Typography
            key={index}
            variant={variant}
            style={StyleSheet.flatten([label(theme), shadowStyle, corner])}
          >
            {children}
          </Typography>
        ))}
      </View>
    </View>
  );
}
