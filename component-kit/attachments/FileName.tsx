import { Typography } from '../basics/Typography';
import type { FileNameProps } from './FileNameProps';

/** A file name in one line. A long name is shortened in the middle, so that its extension stays visible. */
export function FileName(props: FileNameProps) {
  return <Typography numberOfLines={1} ellipsizeMode="middle" {...props} />;
}
