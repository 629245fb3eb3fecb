/*
 * Exports as `SearchBar` what `notBuilt` returns for that name.
 */
import { notBuilt } from '../utils/notBuilt';

export const SearchBar = notBuilt('SearchBar');
