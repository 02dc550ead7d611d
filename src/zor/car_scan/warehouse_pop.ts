import { phone } from '../../common/phone';
import type { Entry } from '../../common/ui/entries';
import { type ListPop, suiPopNew } from '../../common/ui/list_pop';
import type { Warehouse } from '../services';

/** How far the list was scrolled at the last pick. */
export const warehouseOffset = 'cache.storagelist_dataoff';

type Options = Pick<ListPop<Warehouse & Entry>, 'entries' | 'chosen' | 'isPage' | 'callback'>;
/** Opens the list of warehouses, scrolled to where the user made his last choice. */
export function openWarehouses({ callback, ...options }: Options): void {
  /** The list notes here how far it was scrolled. */
  const trigger = { dataset: { off: phone.store.get(warehouseOffset) ?? '0' } };
  suiPopNew({
    ...options,
    title: '请选择仓库',
    trigger,
    callFirst: true,
    callback(chosen) {
      phone.store.set(warehouseOffset, trigger.dataset.off);
      callback(chosen);
    },
  });
}
