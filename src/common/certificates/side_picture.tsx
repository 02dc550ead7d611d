import './side_picture.css';
import { Camera } from 'lucide-preact';
import { Icon } from '../ui/pieces';
import type { Side } from './certificates';

/** How a card lies in the picture: a portrait beside the lines, or an emblem above them. */
const Sample = ({ emblem }: { emblem: boolean }) => (
  <svg viewBox="0 0 158 100" aria-hidden="true">
    {emblem ? (
      <>
        <circle cx="30" cy="30" r="15" />
        <path d="M56 20h78v7H56zM56 34h54v7H56zM24 64h110v5H24zM24 76h84v5H24z" />
      </>
    ) : (
      <>
        <path d="M16 18h50v6H16zM16 32h36v6H16zM16 46h64v6H16zM16 60h52v6H16zM16 80h110v7H16z" />
        <path d="M100 66a17 17 0 0 1 36 0z" />
        <circle cx="118" cy="34" r="12" />
      </>
    )}
  </svg>
);

/** A side of a certificate: a sample of it until it has been photographed. */
export const SidePicture = ({ side, picture, onTap }: { side: Side; picture?: string; onTap: () => unknown }) => (
  <button type="button" class="side" aria-label={side.caption} onClick={onTap}>
    <span>
      {picture ? (
        <img src={picture} alt="" />
      ) : (
        <>
          <Sample emblem={!['ocrIdCard', 'ocrDriverCard'].includes(side.kind)} />
          <b>
            <Icon icon={Camera} />
          </b>
        </>
      )}
    </span>
    {!picture && side.caption}
  </button>
);
