import { signal } from '@preact/signals';
import { metresBetween, type Point, pointAt } from '../../common/coordinates';
import { phone } from '../../common/phone';
import { type CallOptions, call, showFirstFailure } from '../../common/requests';
import { tellUser } from '../../common/ui/message_box';
import { UnsentPhotos } from '../../common/ui/photo_grid';
import { Button, Empty, Failed, Hint, Waiting } from '../../common/ui/pieces';
import { hasRoom, ItemPhotos, type PhotoItem } from '../item_photos';
import { makeLocatedPhotos } from '../located_photo';
import { itemRefusals } from '../market_activity/activities';
import { between } from '../market_activity/plans';
import { type CheckPhoto, changeItem, Examples, photoChecks } from '../photo_check';
import { reviewMarks, StateTag } from '../review_state';
import { stampedPicture } from '../stamped_picture';

/** An outlet, as the service wants to hear of it with each question. */
export interface Shop {
  vZorDealerId: string;
  /** "01": the dealer's own, "02": one of its second tier. */
  vNetWorkType: string;
  vBranchCode: string;
  vBranchID: string;
  vZorDealerCode: string;
}

/** Something that has to be photographed there. */
interface Item {
  vreviewcontent: string;
  /** So many photos, no more and no less. */
  npicture: string | number;
  /** What they have to show. */
  vpicturexplain?: string;
  vreviewitemid: string;
  /** Whether it takes photos now; see `itemRefusals`. */
  iscansubmit?: string | number;
  vfinishstate?: string | number;
  vfinishstatename?: string;
}
/** A part of the outlet. */
interface Part {
  vreview: string;
  vreviewname?: string;
  items?: Item[];
}
const refusals: typeof itemRefusals = { ...itemRefusals, 2: '请在检核时间内上传照片！' };
const refusalOf = ({ iscansubmit }: Item) => refusals[String(iscansubmit ?? '')];

/** The part and the text tell which item a photo belongs to. */
interface ShopPhoto extends CheckPhoto {
  VREVIEW: string;
  VREVIEWCONTENT: string;
  /** What the service is told of the item with a new photo. */
  item?: Item;
}
interface StoredPhoto extends Pick<ShopPhoto, 'VREVIEW' | 'VREVIEWCONTENT'> {
  IMGID: string;
  DTSTAMP: string;
  FILETYPE: string;
}
const shown = ({ IMGID, DTSTAMP, FILETYPE, VREVIEW, VREVIEWCONTENT }: StoredPhoto, isExample: boolean): ShopPhoto => ({
  id: IMGID,
  VREVIEW,
  VREVIEWCONTENT,
  isExample,
  picture: stampedPicture({
    id: IMGID,
    stamp: DTSTAMP,
    folder: 'ShopCheckImage',
    endurl: '/ShopCheck/DownloadShopCheckFile',
    behind: { fileType: FILETYPE },
  }),
});

/** Where the outlet is, and how near its photos have to be taken. */
interface Place {
  point: Point | null;
  vValidDistance: string | number;
  vErrMsg: string;
}

export type ShopCheck = ReturnType<typeof makeShopCheck>;

/** The check of one outlet: its items with their photos, taken on the spot. What answers late stays with this outlet. */
export function makeShopCheck(shop: Shop) {
  const { vZorDealerId, vNetWorkType, vBranchCode, vBranchID, vZorDealerCode } = shop;
  const loaded = signal<'waiting' | 'failed' | 'ready'>('waiting');
  const period = signal('');
  const parts = signal<readonly Part[]>([]);
  let place: Place | undefined;

  const itemOf = ({ vreview }: Part, item: Item): PhotoItem<ShopPhoto> => ({
    name: item.vreviewcontent,
    about: item.vpicturexplain,
    most: item.npicture,
    only: (photo) => isOf(vreview, item)(photo) && !photo.isExample,
    add: { VREVIEW: vreview, VREVIEWCONTENT: item.vreviewcontent, item },
  });
  const isOf = (vreview: string, item: Item) => (photo: ShopPhoto) =>
    photo.VREVIEW === vreview && photo.VREVIEWCONTENT === item.vreviewcontent;

  const photos = makeLocatedPhotos<ShopPhoto>({
    owner: () => ['shop', vNetWorkType, vZorDealerId, vBranchID, period.peek()].join('.'),
    locate: { permission: false },
    async gate({ item }): Promise<boolean> {
      const { vreviewcontent: name, npicture: most } = item!;
      const refusal = refusalOf(item!);
      if (refusal) {
        phone.dialogs.toast(refusal);
        return false;
      }
      // Items of the same text share their room, whatever part they belong to.
      const only = (photo: ShopPhoto) => photo.VREVIEWCONTENT === name && !photo.isExample;
      if (!hasRoom(photos, { name, most, only })) return false;
      if (!place?.point) await locateShop();
      return !!place?.point;
    },
    near(point) {
      const metres = Math.round(metresBetween(place!.point!, point) * 100) / 100;
      if (metres <= Number(place!.vValidDistance || 0)) return true;
      phone.dialogs.toast(place!.vErrMsg || '距离网点过远，不能拍照！');
      return false;
    },
    upload: {
      path: '/ShopCheck/UploadShopCheckFile',
      data: ({ data, name }, _place, { item }) => ({
        vFileData: data,
        vFileName: name,
        vClass: 'mdac046d1',
        vZorDealerId,
        vNetWorkType,
        vBranchCode,
        vReviewContent: item!.vreviewcontent,
        nPicture: item!.npicture,
        vPicturExplain: item!.vpicturexplain,
        vBranchID,
        vZorDealerCode,
        vReviewItemID: item!.vreviewitemid,
      }),
      read: ({ data }) => ({ id: data.id }),
    },
    remove: { path: '/ShopCheck/DeleteShopCheckFile', data: ({ id }) => ({ nId: id }) },
  });

  /** Without a place no photo can be taken, so the next one asks for it again. */
  async function locateShop(options?: CallOptions) {
    const answer = await call('/ShopCheck/GetShopLocation', shop, options);
    if (!answer.ok) return;
    const { shopLng, shopLat, vValidDistance = '', vErrMsg = '' } = answer.reply.data ?? {};
    place = { point: pointAt(shopLng, shopLat), vValidDistance, vErrMsg };
    if (!place.point) phone.dialogs.toast('未设置网点经纬度！');
  }
  async function loadItems(options?: CallOptions) {
    loaded.value = 'waiting';
    const answer = await call('/ShopCheck/GetShopCheckItemList', shop, options);
    loaded.value = answer.ok ? 'ready' : 'failed';
    if (!answer.ok) return;
    const { vDateBegin, vDateEnd, shopCheckList } = answer.reply.data ?? {};
    period.value = between(vDateBegin, vDateEnd);
    parts.value = shopCheckList ?? [];
    if (!parts.value.length) tellUser('本月暂未设置检核项！');
    await photos.restore();
    const stored = await call('/ShopCheck/GetShopCheckImgList', shop);
    if (!stored.ok) return;
    const { datalist, datalist1 } = stored.reply;
    photos.show([
      ...(datalist ?? []).map((photo: StoredPhoto) => shown(photo, false)),
      ...(datalist1 ?? []).map((photo: StoredPhoto) => shown(photo, true)),
    ]);
  }

  const submitInfo = (part: Part, item: Item) =>
    changeItem({
      checks: photoChecks(photos.list.peek().filter(itemOf(part, item).only), Number(item.npicture)),
      question: '是否确定提交？',
      path: '/ShopCheck/SaveShopCheckStatus',
      data: {
        vZorDealerId,
        vNetWorkType,
        vBranchCode,
        vReviewContent: item.vreviewcontent,
        vBranchID,
        vZorDealerCode,
        vReviewItemID: item.vreviewitemid,
      },
      saved({ vfinishstate, vfinishstatename, iscansubmit }) {
        Object.assign(item, { vfinishstate, vfinishstatename, iscansubmit });
        parts.value = [...parts.peek()];
      },
    });

  const PartItems = ({ of: part }: { of: Part }) => (
    <>
      <h2 class="part-title">{part.vreviewname || part.vreview}</h2>
      {part.items?.map((item) => (
        <ItemPhotos key={item.vreviewitemid} photos={photos} item={itemOf(part, item)}>
          <Examples photos={photos} only={isOf(part.vreview, item)} />
          <div class="item-foot">
            <StateTag code={item.vfinishstate} name={item.vfinishstatename} marks={reviewMarks} />
            {!refusalOf(item) && (
              <Button kind="main" onTap={() => submitInfo(part, item)}>
                提交
              </Button>
            )}
          </div>
        </ItemPhotos>
      ))}
    </>
  );
  return {
    load() {
      const options = { failure: showFirstFailure() };
      return Promise.all([locateShop(options), loadItems(options)]);
    },
    View: () => (
      <>
        {loaded.value === 'waiting' && <Waiting />}
        {loaded.value === 'failed' && <Failed onRetry={loadItems} />}
        {loaded.value === 'ready' && (
          <>
            {period.value && <Hint>检核时间 {period}</Hint>}
            <UnsentPhotos photos={photos} />
            {parts.value.map((part) => (
              <PartItems key={part.vreview} of={part} />
            ))}
            {!parts.value.length && <Empty>本月暂未设置检核项</Empty>}
          </>
        )}
      </>
    ),
  };
}
