import { openEMPWindow, type ParamsOf } from '../../common/windows';

/** The panel at the right edge; what lies beside it stays visible. */
export const openTopTen = (of: ParamsOf<'bi/views/Home/home_new_advancetop'>) =>
  openEMPWindow('bi/views/Home/home_new_advancetop', of, { transparent: true, slide: 0 });
