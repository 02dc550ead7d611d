import { type CallOptions, call } from '../../common/requests';
import { getUserInfo } from '../../common/settings';
import { findIn } from '../../common/ui/submit';

/** The newest test drives of whoever has this number. */
export const drivesLike = (mobile: string, quiet: CallOptions) =>
  findIn(
    call(
      '/TestDrive/GetTestDriveList',
      { SelectValue: mobile, Page: 1, Size: 20, DataType: '', nPersonID: getUserInfo().userid },
      quiet,
    ),
    ({ datalist }) => datalist,
  );
