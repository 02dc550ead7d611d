import { beforeEach } from 'vitest';
import { photo } from '../../../../test/activity';
import { done } from '../../../../test/driver';
import { picturesMeasure, shoot } from '../../../../test/pictures';
import { tap, testWrites, type Write } from '../../../../test/writes';

const readShop = '/ShopCheck/GetShopCheckItemList';
const readShopPhotos = '/ShopCheck/GetShopCheckImgList';
const sign = { vreviewcontent: '招牌', npicture: '1', vreviewitemid: '31', iscansubmit: '1' };
const shopItems = (more: object = {}) => ({
  [readShop]: done({ shopCheckList: [{ vreview: 'A', items: [{ ...sign, ...more }] }] }),
});
const shopPhotos = (...ids: string[]) => ({
  [readShopPhotos]: done(
    null,
    ids.map((id) => photo(id, { VREVIEW: 'A', VREVIEWCONTENT: '招牌' })),
  ),
});
const place = { shopLng: '117.12', shopLat: '36.65', vValidDistance: '100' };
const shop = {
  screen: 'zor/views/shop_check/one_network',
  params: { MenuParam: '{"vOprtType":"01"}' },
  replies: { ...shopItems(), ...shopPhotos('9') },
} as const;

const upload = '/ShopCheck/UploadShopCheckFile';
const writes: Write[] = [
  {
    ...shop,
    path: upload,
    replies: { ...shop.replies, ...shopItems({ npicture: '2' }) },
    act: (page) => shoot(page, '添加照片', upload),
    stored: shopPhotos('9', '19'),
  },
  {
    ...shop,
    path: '/ShopCheck/DeleteShopCheckFile',
    act: tap('删除照片1', '确定'),
    stored: shopPhotos(),
  },
  {
    ...shop,
    path: '/ShopCheck/SaveShopCheckStatus',
    act: tap('提交', '确定'),
    stored: shopItems({ vfinishstate: '01' }),
    told: '信息提交成功',
  },
];
beforeEach(() => picturesMeasure(800, 600));
testWrites(writes, {
  '/ShopCheck/GetShopLocation': done(place),
  '/ShopCheck/DownloadShopCheckFile': done(),
});
