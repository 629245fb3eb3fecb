import { cleanup, fireEvent, screen } from '@testing-library/react';
import { afterEach, expect, it } from 'vitest';
import { phone, renderPage } from '@/core/screens/testing/renderPage';
import { companies, SelectCompany } from './SelectCompany';
import { layOutList } from './testing/layOutList';

afterEach(cleanup);

const names = () => screen.queryAllByTestId('company').map(({ textContent }) => textContent);
const search = (text: string) =>
  fireEvent.change(screen.getByTestId('searchField'), { target: { value: text } });

it('finds a company in any case and gives the whole list back', async () => {
  renderPage(<SelectCompany />, phone);
  expect(names()).toEqual([...companies.all].sort());
  expect(screen.queryByTestId('searchField')).toBeNull();
  await layOutList('companyList', 800);
  search('TRA');
  expect(names()).toEqual(companies.all.filter((name) => name.toLowerCase().includes('tra')).sort());
  search('xyz');
  expect(screen.getByText('Sorry, We couldn\'t find any matches for "xyz"')).toBeTruthy();
  fireEvent.click(screen.getByTestId('clearSearch'));
  expect(names()).toHaveLength(companies.all.length);
});

it('takes the chosen company and waits for the next page', () => {
  const user = { nickname: 'jan' };
  const { store } = renderPage(<SelectCompany />, phone, { type: 'SET_TOKENS', payload: { user } });
  expect(screen.getByText('Hi jan !!')).toBeTruthy();
  const [, second = ''] = names();
  fireEvent.click(screen.getByText(second));
  expect(store.getState().company.selectedCompany).toMatchObject({ companyId: 1, companyName: second });
  expect(screen.getByRole('progressbar')).toBeTruthy();
});
