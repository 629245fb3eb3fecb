import { useEffect, useEffectEvent, useState } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { questionPathLoadingStates } from '@/core/constants/questionPathLoadingStates';
import { showPermissionAlert } from '@/core/permissions/showPermissionAlert';
import { selectIsOffline } from '@/core/store/selectors';
import type { AppDispatch, RootState } from '@/core/store/storeTypes';
import { platformKind } from '@/platform/device/platformKind';
import { linkVehicle } from '@/signin/auth0Actions';
import type { LinkedVehicle } from '@/signin/signInTypes';
import type { AuthAction } from '@/signin/state/authActions';
import { auth0ActionTypes } from '@/signin/state/authActions';
import { vehicleLinkStates } from '@/signin/state/authStates';

const { linked, linkingError, not_linked } = vehicleLinkStates;
const { waitingForVehicleLinking, loading } = questionPathLoadingStates;

interface LinkRequest {
  code: string;
  /** The previous vehicle that the driver has tapped. Unset for a typed code. */
  vehicle?: LinkedVehicle;
}

/** Links a vehicle of the older platform, and tells when the driver can work with it. */
export function useLinkByCode() {
  const dispatch = useDispatch<AppDispatch>();
  const { getState } = useStore<RootState>();
  const linkState = useSelector(({ auth }: RootState) => auth.vehicleLinkState);
  const loadingState = useSelector(({ questionPath }: RootState) => questionPath.loadingState);
  const isOffline = useSelector(selectIsOffline);
  const [isBusy, setIsBusy] = useState(false);
  const [isDialogOpen, setIsDialogOpen] = useState(false);
  const [problem, setProblem] = useState<'notFound' | 'notLinked'>();
  const [chosenVehicle, setChosenVehicle] = useState<LinkedVehicle>();
  /** A request that the driver made without network. It is sent when the network returns. */
  const [waitingRequest, setWaitingRequest] = useState<LinkRequest>();

  const send = async ({ code, vehicle }: LinkRequest) => {
    setIsDialogOpen(!!vehicle);
    if (!vehicle && platformKind() === 'ios' && !getState().setting.permissionLocationAlways) {
      showPermissionAlert();
      return;
    }
    setIsBusy(true);
    await dispatch(linkVehicle(code));
    const { vehicleLinkState } = getState().auth;
    if (vehicleLinkState === linked) return;
    setIsBusy(false);
    if (vehicleLinkState !== linkingError) setProblem('notLinked');
  };
  const request = (wanted: LinkRequest) => {
    setChosenVehicle(wanted.vehicle);
    setProblem(undefined);
    if (isOffline) {
      setWaitingRequest(wanted);
      setIsDialogOpen(true);
    } else {
      void send(wanted);
    }
  };

  const resume = useEffectEvent(() => {
    if (isOffline || !waitingRequest) return;
    setWaitingRequest(undefined);
    void send(waitingRequest);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: sends the request when the network returns
  useEffect(() => resume(), [isOffline]);

  const follow = useEffectEvent(() => {
    // From the store and not from this drawing: the opening of the page may just have changed it.
    const { vehicleLinkState, error, vehicle } = getState().auth;
    if (vehicleLinkState === linkingError) {
      setIsBusy(false);
      // Without a message the backend was not reached. With a vehicle the code is right, but the backend has refused the
      // instruction set.
      if (!error.message || vehicle) {
        setProblem('notLinked');
        setIsDialogOpen(false);
      } else if (!chosenVehicle) {
        setProblem('notFound');
      }
    } else if (vehicleLinkState === linked && ![waitingForVehicleLinking, loading].includes(loadingState)) {
      setIsBusy(false);
    }
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs when either state changes
  useEffect(() => follow(), [linkState, loadingState]);

  const forgetRequest = () => {
    setIsDialogOpen(false);
    setWaitingRequest(undefined);
  };
  return {
    isBusy,
    isOffline,
    isDialogOpen,
    problem,
    chosenVehicle,
    forgetProblem: () => setProblem(undefined),
    linkCode(code: string) {
      if (code) return request({ code });
      setChosenVehicle(undefined);
      setProblem('notFound');
    },
    linkPrevious: (vehicle: LinkedVehicle) => request({ code: vehicle.code ?? '', vehicle }),
    closeDialog() {
      forgetRequest();
      const payload = { state: not_linked };
      dispatch({ type: auth0ActionTypes.updateLinkVehicleStatus, payload } satisfies AuthAction);
    },
    /** Called when the driver closes the message about the refused link. */
    acceptError() {
      forgetRequest();
      if (isOffline || !chosenVehicle) return;
      dispatch({ type: auth0ActionTypes.removeVehicle, payload: chosenVehicle } satisfies AuthAction);
    },
  };
}
