/** What the map shows, as it goes to the filter and comes back. All texts; empty where nothing is chosen. */
export const noFilter = {
  provinceCode: '',
  provinceName: '',
  cityCode: '',
  cityName: '',
  /** The level's place among those of the filter, which tells all levels from none. */
  selectLevelIndex: '',
  levelCode: '',
  levelName: '',
  businessCode: '',
  businessName: '',
  salesVolumeStart: '',
  salesVolumeEnd: '',
  pathStartProvinceCode: '',
  pathStartCityCode: '',
  pathEndProvinceCode: '',
  pathEndCityCode: '',
  pathStart: '',
  pathEnd: '',
  goodsTypeCode: '',
  goodsTypeName: '',
  customerName: '',
};
export type MapFilter = typeof noFilter;
/** The fields that a record has of these; it may carry more, or lack some. */
export const filterOf = (record: Partial<MapFilter>): MapFilter =>
  Object.fromEntries(
    Object.keys(noFilter).map((field) => [field, record[field as keyof MapFilter] ?? '']),
  ) as MapFilter;
