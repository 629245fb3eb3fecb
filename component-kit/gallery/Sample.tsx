import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { Typography } from '../basics/Typography';

interface SampleProps {
  name: string;
  /** Places the states side by side, as far as the width allows. */
  row?: boolean;
  /** For a component that opens a list over the next samples. */
  raised?: boolean;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** One component in its states, under its name. */
export function Sample({ name, row = false, raised = false, style, children }: SampleProps) {
  return (
    <View style={{ gap: 8, zIndex: raised ? 1 : 0 }}>
      <Typography variant="body3" style={{ color: '#757575' }}>
        {name}
      </Typography>
      <View
        style={[{ gap: 12 }, row && { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' }, style]}
      >
        {children}
      </View>
    </View>
  );
}
