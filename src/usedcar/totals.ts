/** Ends a list whose replies tell how many rows there are in all. */
export const endsAtTotal = ({ data }: { data?: { totalnum?: string } }, _page: number, held: number) =>
  held >= Number(data?.totalnum ?? 0);

/** A list's title with how many trucks there are in all, once that is known. */
export const counted = (title: string, count: string) => title + (count && `（${count}辆）`);
