import { Children, type FunctionComponent, type ReactNode } from 'react';
import { Text, View } from 'react-native';

type AnyProps = Readonly<Record<string, unknown>>;

/** Stands in for a component that is still to be written: shows its children and does nothing else. */
export function notBuilt<Props extends object = AnyProps>(name: string): FunctionComponent<Props> {
  // biome-ignore lint/correctness/noComponentHookFactories: called once for each component, when its file loads
  function Placeholder(props: { children?: ReactNode; testID?: string }) {
    return (
      <View testID={props.testID}>
        {Children.map(props.children, (child) =>
          typeof child === 'string' || typeof child === 'number' ? <Text>{child}</Text> : child,
        )}
      </View>
    );
  }
  Placeholder.displayName = `NotBuilt(${name})`;
  return Placeholder as FunctionComponent<Props>;
}
