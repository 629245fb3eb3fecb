import { expect, it } from 'vitest';
import type { DbHelper } from '@/core/database/DbHelper';
import { ecoReportingActions as actions } from './ecoReportingActions';
import { compareGrades, ecoReportingReducer, ecoReportingStartState } from './ecoReportingReducer';

it.each([
  ['C', 'B', -1],
  ['A', 'B', 1],
  ['B', 'B', 0],
  ['B', undefined, 0],
])('gives the last trip of a page, graded %s after one graded %s, the trend %i', (grade, before, trend) => {
  const joined = compareGrades(
    [{ trendChange: 7 }, { grade, trendChange: 8 }],
    [{ grade: before, trendChange: 9 }],
  );
  expect(joined.map(({ trendChange }) => trendChange)).toEqual([7, trend, 9]);
});

it('adds a page to the tab on view, once, and keeps the cursor of an emptied list', () => {
  const page = actions.setScoreList([{ tripId: 'a' }], 'after-a');
  const state = [page, actions.updateEcoSelectedTab(1), page, page, actions.setEcoFilterIndex(2)].reduce(
    ecoReportingReducer,
    ecoReportingStartState,
  );
  expect(state).toMatchObject({ scoreBlockInfo: [], nextCursor: 'after-a', nextCursorRank: 'after-a' });
  expect(state.rankBlockInfo).toEqual([{ tripId: 'a' }]);
});

it('leaves the next driver nothing but the open cache', () => {
  const ecoDB = {} as DbHelper;
  const state = {
    ...ecoReportingStartState,
    ecoDB,
    scoreBlockInfo: [{}],
    rank: { overallRank: { rank: 1 } },
  };
  expect(ecoReportingReducer(state, { type: 'LOGOUT' })).toEqual({ ...ecoReportingStartState, ecoDB });
});
