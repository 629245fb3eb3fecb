/*
 * Shows the text styles, links, dividers and a tooltip with constant content. The typography
 * samples come from the keys of the theme, so a variant added there appears here by itself,
 * labelled with its name.
 */
import { Divider } from '../basics/Divider';
import { Link } from '../basics/Link';
import { Tooltip } from '../basics/Tooltip';
import { Typography } from '../basics/Typography';
import { typographyTheme } from '../themes/components/typographyTheme';
import { Sample } from './Sample';
import { say } from './samples';

export function Texts() {
  // The long text is doubled to give the limit of two lines something to cut. The disabled link
  // has no `onClick`, while the other two have an empty one.
  return (
    <>
      <Sample name="Typography">
        {Object.keys(typographyTheme).map((variant) => (
          <Typography key={variant} variant={variant}>
            {`${variant}: ${say('short')}`}
          </Typography>
        ))}
      </Sample>
      <Sample name="Typography, two lines">
        <Typography numberOfLines={2}>{`${say('long')} ${say('long')}`}</Typography>
      </Sample>
      <Sample name="Link" row>
        <Link onClick={() => {}}>{say('details')}</Link>
        <Link variant="body2" onClick={() => {}}>
          {say('details')}
        </Link>
        <Link disabled>{say('details')}</Link>
      </Sample>
      <Sample name="Divider">
        <Divider />
        <Divider variant="dashed" />
        <Divider variant="dashed" dashOptions={{ gap: 8, length: 12 }} color="#0070B4" />
        <Divider subHeader={say('long')} />
      </Sample>
      <Sample name="Tooltip">
        <Tooltip>
          <Typography>{say('short')}</Typography>
        </Tooltip>
      </Sample>
    </>
  );
}
