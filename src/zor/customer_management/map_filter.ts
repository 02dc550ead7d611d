/** The map's filter, which its own screen gets and sends back. All fields are texts, empty where nothing is chosen. */
export const noFilter = {
  provinceCode: '',
  provinceName: '',
  cityCode: '',
  cityName: '',
  /** The level's index in the filter's list. The code alone is empty both for all levels and without a choice. */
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
/** Takes the filter's fields out of a record that may have others too; a missing field becomes "". */
export const filterOf = (record: Partial<MapFilter>): MapFilter =>
  Object.fromEntries(
    Object.keys(noFilter).map((field) => [field, record[field as keyof MapFilter] ?? '']),
  ) as MapFilter;
