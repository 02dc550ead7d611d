import type { Done, Rows } from '../../common/services';

/** A photo as the services list it. */
export interface StoredPhoto {
  ID: string;
  NMAINID: string;
  dCreate: string;
  VCLASS: string;
  VDESC: string;
}
/** A photo as the services take it. */
export interface UploadedPhoto {
  nMainId: string;
  vClass: string;
  vFileName: string;
  vFileData: string;
  vDesc: string;
}

declare module '../../common/services' {
  interface Services {
    '/Tracking/GetPhotoList': (opportunity: { cusID: string }) => Rows<StoredPhoto>;
    '/Tracking/UpdatePhotoRemark': (remark: { id: string; VDESC: string }) => Done;
  }
}
