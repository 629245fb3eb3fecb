import type { ScheduleLegPage } from './data/scheduleRecords';

export const pageSize = 7;

/** An office can also repeat a trip on every page, or count anew on each. Then no further reading would help. */
const readingsInARow = 3;

/**
 * A reading of the list, page by page. Pages belong together only if nothing has changed between them: otherwise a trip
 * may have moved from a page that is still to come to one that is here. So all are shown together.
 */
export class TripReading {
  /** While `open`, the next page is needed. After `changed`, the list has to be read again. */
  state: 'open' | 'changed' | 'complete' = 'open';
  private readonly pages: ScheduleLegPage[] = [];

  /** The list is to have `pageCount` pages, or as many as are shown. Goes on from the `listed` ones, if there are any. */
  constructor(
    private readonly pageCount?: number,
    readonly listed?: ScheduleLegPage,
    private readonly tries = 1,
  ) {}

  get nextOffset(): number {
    return (this.pages.at(-1) ?? this.listed)?.metadata.pagination.nextOffset ?? 0;
  }

  /** Takes the next page, and returns the pages to show now. The reading does not end without the `neededLegs`. */
  add(sentPage: ScheduleLegPage, neededLegs: readonly string[], shownCount = 1): readonly ScheduleLegPage[] {
    const before = this.pages.at(-1) ?? this.listed;
    const { items, metadata } = withAllNumbers(sentPage, this.nextOffset, before);
    const { totalCount, currentPage, pageCount } = metadata.pagination;
    const ids = new Set(
      [this.listed, ...this.pages].flatMap((page) => page?.items.map(({ id }) => id) ?? []),
    );
    const isRepeated = items.some(({ id }) => ids.has(id));
    const isCountedAnew = before !== undefined && before.metadata.pagination.totalCount !== totalCount;
    if ((isRepeated || isCountedAnew) && this.tries < readingsInARow) return this.outdate();

    this.pages.push({ items: items.filter(({ id }) => !ids.has(id)), metadata });
    for (const { id } of items) ids.add(id);
    const isEnough = currentPage >= (this.pageCount ?? shownCount) && neededLegs.every((id) => ids.has(id));
    if (!isEnough && currentPage < pageCount) return [];
    this.state = 'complete';
    return this.pages;
  }

  /** Something has changed since the reading began. */
  outdate(): [] {
    this.state = 'changed';
    return [];
  }

  again(): TripReading {
    return new TripReading(this.pageCount, undefined, this.tries + 1);
  }
}

/** Adds the numbers that the office may leave out, and counts the page by its place in the list. */
function withAllNumbers(
  { items = [], metadata }: ScheduleLegPage,
  offset: number,
  before: ScheduleLegPage | undefined,
): ScheduleLegPage {
  const { pagination } = metadata;
  const { limit = pageSize, nextOffset = 0 } = pagination;
  const last = before?.metadata.pagination;
  const totalCount = pagination.totalCount ?? last?.totalCount ?? offset + items.length;
  const numbers = {
    currentPage: (last?.currentPage ?? 0) + 1,
    pageCount: pagination.pageCount ?? Math.ceil(totalCount / limit),
    nextOffset: nextOffset > offset ? nextOffset : offset + limit,
    totalCount,
  };
  return { items, metadata: { ...metadata, pagination: { ...pagination, ...numbers } } };
}
