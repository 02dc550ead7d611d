/** Where a salesman's day begins: his customers, their opportunities, and what is due. */
import '../../individual_combat/business_management.css';
import { AlarmClock, ChevronLeft, ChevronRight, Handshake, type LucideIcon, UsersRound } from 'lucide-preact';
import { screen } from '../../../common/screen';
import { Icon, IconButton } from '../../../common/ui/pieces';
import { closeWindow, openEMPWindow } from '../../../common/windows';

declare module '../../../common/windows' {
  interface Screens {
    'zuv/views/individual_combat/business_management': object;
  }
}

interface TileProps {
  name: string;
  icon: LucideIcon;
  onTap: () => void;
}
const Tile = ({ name, icon, onTap }: TileProps) => (
  <button type="button" onClick={onTap}>
    <span>
      <Icon icon={icon} />
    </span>
    {name}
    <Icon icon={ChevronRight} small />
  </button>
);

screen('zuv/views/individual_combat/business_management', {
  view: () => (
    <main class="hub">
      <IconButton icon={ChevronLeft} label="返回" onTap={() => closeWindow()} />
      <h1>商机管理</h1>
      <nav>
        <Tile
          name="客户"
          icon={UsersRound}
          onTap={() => openEMPWindow('zuv/views/formal_customer/formal_customer_list')}
        />
        <Tile
          name="商机"
          icon={Handshake}
          onTap={() => openEMPWindow('zuv/views/business_opportunity/business_opportunity_list')}
        />
        <Tile name="跟踪" icon={AlarmClock} onTap={() => openEMPWindow('zuv/views/tracking/to_be_tracked_list')} />
      </nav>
    </main>
  ),
});
