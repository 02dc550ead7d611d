/*
 * Looks up the support people of one request and lists them in a sheet, each with a phone number
 * and a button that passes the person's id to `openWechat`. Every call builds its own list object,
 * so two openings share no rows. The sheet's content and `ListEnd` both read from that object, and
 * a person without an id gets the empty string as key and as argument.
 */
import './expert.css';
import './supporters.css';
import { ListEnd, wholeList } from '../../common/ui/list';
import { Button } from '../../common/ui/pieces';
import { openSheet, SheetClose } from '../../common/ui/sheet';
import { Tel } from '../../common/ui/tel';
import { askSupport, operator } from '../service';
import { openWechat } from './expert_file';
import { Face } from './face';

/** Shows who takes care of a parts request, and how to reach them. */
export function openSupporters(vBillNo: string): void {
  const people = wholeList({
    // `vBillNo` comes after the spread, so it wins over a field of the same name from
    // `operator()`.
    fetch: () => askSupport('/sup/app/getSupportPersonList', { ...operator(), vBillNo }),
    read: ({ data }) => data,
  });
  people.pull();
  openSheet(
    (close) => (
      <>
        <div class="supporters">
          {people.rows.value.map(({ nExpertID = '', vExpertName, vExpertTypeName, vPersonUrl, vExpertTel }) => (
            <div key={nExpertID} class="expert expert-head">
              <Face address={vPersonUrl} name={vExpertName} />
              <span>
                <b>{vExpertName}</b>
                <small>{vExpertTypeName}</small>
                {/* Without a span around it, the number would be stretched over the whole line. */}
                <span>
                  <Tel number={vExpertTel} />
                </span>
              </span>
              <Button small onTap={() => openWechat(nExpertID)}>
                微信
              </Button>
            </div>
          ))}
          <ListEnd of={people} empty="还没有人员支持" />
        </div>
        <SheetClose onTap={close} />
      </>
    ),
    undefined,
    { name: '支持人员' },
  );
}
