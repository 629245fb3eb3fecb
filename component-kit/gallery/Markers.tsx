/*
 * Lays out map markers by size, selection and content, then navigation markers at three bearings
 * and two clusters, on a coloured ground. The combinations come from nested `map` calls over
 * constants, and no state or handler is involved.
 */
import { Icon } from '../icons/Icon';
import { ClusterMarker } from '../markers/ClusterMarker';
import { Marker } from '../markers/Marker';
import { Sample } from './Sample';
import { say } from './samples';

const clock = <Icon>watch-later</Icon>;
/**
 * `Sample` puts the caller's style last, so this gap of 24 replaces its default of 12.
 */
const map = { backgroundColor: '#cfe3d2', padding: 12, gap: 24 };

export function Markers() {
  // Each size yields nine markers: four pairs, unselected and then selected, plus a single one
  // with its own colours. The pairs all use the keys `false` and `true`, which is fine because
  // each `map` result is a separate array and keys need to be unique only within one. `String` is
  // needed because a boolean is not a valid key type.
  return (
    <>
      {(['small', 'medium'] as const).map((size) => (
        <Sample key={size} name={`Marker, ${size}`} row style={map}>
          {[false, true].map((selected) => (
            <Marker key={String(selected)} size={size} selected={selected} />
          ))}
          {[false, true].map((selected) => (
            <Marker key={String(selected)} size={size} selected={selected} icon="A" showStatus />
          ))}
          {[false, true].map((selected) => (
            <Marker
              key={String(selected)}
              size={size}
              selected={selected}
              icon={clock}
              showStatus
              statusIcon={<Icon>play-arrow</Icon>}
              statusBackgroundColor="#E8BF29"
              label={say('activity')}
            />
          ))}
          {[false, true].map((selected) => (
            <Marker key={String(selected)} size={size} selected={selected} variant="dynamic" />
          ))}
          <Marker
            size={size}
            selected
            icon={clock}
            iconColor="#fff"
            markerBackgroundColor="#6A1B9A"
            strokeColor="transparent"
            label={say('activity')}
          />
        </Sample>
      ))}
      <Sample name="Marker, isNavigation" row style={map}>
        {[0, 90, 225].map((bearing) => (
          <Marker
            key={bearing}
            isNavigation
            bearing={bearing}
            markerBackgroundColor="#1F6E3A"
            icon={<Icon type="icomoon">navigation</Icon>}
            label={say('vehicle')}
          />
        ))}
      </Sample>
      <Sample name="ClusterMarker" row style={map}>
        <ClusterMarker counter={3} />
        <ClusterMarker counter={128} label={say('activity')} innerCircleBorderColor="#BDBDBD" />
      </Sample>
    </>
  );
}
