import type { Reply } from '../common/requests';

/** Ends a list whose replies tell how many rows there are in all. */
export const endsAtTotal = ({ data }: Reply, _page: number, held: number) => held >= Number(data?.totalnum ?? 0);

/** A list's title with how many trucks there are in all, once that is known. */
export const counted = (title: string, count: string | number | undefined) => title + (count ? `（${count}辆）` : '');
