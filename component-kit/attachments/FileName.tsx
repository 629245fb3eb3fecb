import { Typography } from '../basics/Typography';
import type { FileNameProps } from './FileNameProps';

/** A file name on one line; a long one loses its middle, so that its ending stays in sight. */
export function FileName(props: FileNameProps) {
  return <Typography numberOfLines={1} ellipsizeMode="middle" {...props} />;
}
