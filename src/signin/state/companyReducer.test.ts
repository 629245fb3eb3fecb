import { expect, it } from 'vitest';
import { companyActions as actions } from './companyActions';
import { companyReducer, companyStartState } from './companyReducer';

it('has the company of the driver until it is cleared or the driver signs out', () => {
  const company = { companyId: 'org-1', companyName: 'Berg Transport' };
  const named = companyReducer(companyStartState, actions.setCompany(company));
  expect(named).toMatchObject({ companySelectedFlag: true, selectedCompany: company });

  const taken = companyReducer(named, actions.setCompany());
  expect(taken.companySelectedFlag).toBe(false);
  expect(taken.selectedCompany.companyName).toBeUndefined();

  const used = companyReducer(named, actions.setVehicleCache([{ 'drv-1': [{ assetId: 'a-1' }] }]));
  expect(companyReducer(used, { type: 'LOGOUT' })).toEqual(companyStartState);
});

it('takes the payload of each action about the vehicle lists', () => {
  const list = [{ assetId: 'a-101' }];
  const state = [
    { type: 'SET_VEHICLE_FOR_ORG', payload: list },
    { type: 'SET_TACHO_LINKED_VEHICLES', payload: list },
    { type: 'SET_SEARCHED_TACHO_VEHICLES', payload: list },
    { type: 'SET_PAGINATION_ERROR', payload: true },
    actions.setSearchedVehicleList(list),
    actions.setCurrentRecentVehicleList(list),
    actions.setVehicleListOffset(-1),
    actions.setSearchVehicleOffset(20),
    actions.setVehicleFetching(true),
    actions.setScheduledTripAccess('Available'),
    actions.setVehicleCard(false),
  ].reduce(companyReducer, companyStartState);
  expect(state).toEqual({
    ...companyStartState,
    showVehicleCard: false,
    selectedCompany: {
      vehicleList: list,
      tachoLinkedVehicles: list,
      searchedTachoVehicles: list,
      paginationError: true,
      searchedVehicleList: list,
      currentRecentVehicleList: list,
      vehicleListOffset: -1,
      searchListOffset: 20,
      loadingStates: true,
      setScheduledTripAccess: 'Available',
    },
  });
});
