import type { Data, Done, Rows, Told } from '../../common/services';
import type { StoredPhoto, UploadedPhoto } from '../attachments/services';
import type { Order } from './record';

/** An order as its service tells it. */
interface StoredOrder {
  NOrderID: string;
  VOrderNO: string;
  VCusName: string;
  /** @unconfirmed The number that a row of the list calls. */
  VMobile: string;
  /** @unconfirmed The order's state in the list, whose colour it decides. */
  VFinishState: string;
  /** @unconfirmed The order's state in words, in the list. */
  VFinishStateName: string;
  orderTime: string;
  /** @unconfirmed What may be done with the contract's photos. */
  isCanUpload: string;
  NFactoryID: string;
  NFactoryName: string;
  NSaleTypeID: string;
  NSaleTypeName: string;
  NProdid: string;
  NProdCode: string;
  VProdName: string;
  VCarColor: string;
  CAdaptability: string;
  NRequestCount: number;
  NSubscription: number;
  NPrice: number;
  NModifyPrice: number;
  NSumCarPrice: number;
  VModify: string;
  VRemark: string;
  DDemand: string;
  DTstamp: string;
}
export type OrderRow = Told<StoredOrder>;
/** What the opportunity tells of its order: whose it is, and what he wants. */
interface StoredOpportunity {
  nProfile1ID: string;
  nProfile2ID: string;
  nProfile3ID: string;
  VEnginePower: string;
  OrderID: string;
  VCusName: string;
  VMobile: string;
  VTel: string;
  NFactoryCode: string;
  nBID: string;
  NCount: string;
  NSalPrice: number;
  DEstimateBuy: string;
  clewRemarks: string;
  NFactoryID: string;
  NFactoryName: string;
  NSaleTypeID: string;
  NSaleTypeName: string;
  NProdid: string;
  NProdCode: string;
  VCarColor: string;
}
export type OrderedOpportunity = Told<StoredOpportunity>;

declare module '../../common/services' {
  interface Services {
    '/Order/GetOrderList': (search: { vKey: string; vBeginDate: string; vEndDate: string }) => Rows<StoredOrder>;
    '/Order/GetOrderDetail': (order: { vOrderID: string }) => Data<StoredOrder>;
    '/Order/GetOrderInfo': (order: { OrderID: string }) => Data<StoredOrder>;
    '/Order/GetCusInfo': (opportunity: { CusID: string }) => Data<StoredOpportunity>;
    '/Order/SaveOrder': (order: Order) => Data<{ CusID: string }>;

    '/Order/GetPhotoListForOrder': (order: { vOrderID: string }) => Rows<StoredPhoto>;
    '/Order/UploadOrderContractFile': (photo: UploadedPhoto) => Data<{ id: string }>;
    '/Order/DeleteOrderContractFile': (photo: { nMainId: string; nId: string }) => Done;
    '/Order/UpdatePhotoRemarkForOrder': (remark: { id: string; VDESC: string }) => Done;
  }
}
