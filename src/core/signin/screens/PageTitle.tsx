import { Divider } from 'component-kit/basics/Divider';
import { Typography } from 'component-kit/basics/Typography';
import { useTheme } from 'component-kit/themes/useTheme';
import { StyleSheet } from 'react-native';

/** The title of a page without a frame, above a line across the page. */
export function PageTitle({ children }: { children: string }) {
  const { main } = useTheme().colors.palette.primary;
  return (
    <>
      <Typography variant="h5" style={[styles.title, { color: main }]}>
        {children}
      </Typography>
      <Divider />
    </>
  );
}

const styles = StyleSheet.create({ title: { margin: 16 } });
