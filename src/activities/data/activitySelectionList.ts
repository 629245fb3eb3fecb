export interface SelectableActivity {
  activityName: string;
  icon: string;
  /** The icon font. */
  iconType: 'icomoon' | 'material-outlined';
}

const icomoon = 'icomoon';
const material = 'material-outlined';

/** The activities that the driver can choose from, in this order. */
export const activitySelectionList: readonly SelectableActivity[] = [
  { activityName: 'Connect Trailer', icon: 'truck-with-trailer', iconType: icomoon },
  { activityName: 'Customs', icon: 'customs', iconType: icomoon },
  { activityName: 'Disconnect Trailer', icon: 'trailer-custom', iconType: icomoon },
  { activityName: 'Ferry', icon: 'directions-boat-material', iconType: icomoon },
  { activityName: 'Loading', icon: 'loading', iconType: icomoon },
  { activityName: 'Maintenance', icon: 'car-repair', iconType: material },
  { activityName: 'Other', icon: 'other-custom', iconType: icomoon },
  { activityName: 'Refueling', icon: 'local-gas-station', iconType: material },
  { activityName: 'Rest', icon: 'resting-custom', iconType: icomoon },
  { activityName: 'Standstill', icon: 'stop-material', iconType: icomoon },
  { activityName: 'Traffic jam', icon: 'traffic-jam', iconType: icomoon },
  { activityName: 'Train', icon: 'train', iconType: material },
  { activityName: 'Unloading', icon: 'unloading', iconType: icomoon },
  { activityName: 'Waiting', icon: 'hourglass-full', iconType: material },
  { activityName: 'Traffic', icon: 'traffic-jam', iconType: icomoon },
  { activityName: 'Driving', icon: 'driving-state', iconType: icomoon },
];
