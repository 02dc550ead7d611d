import type { PracticePicture } from './practice_pictures';

interface TilesProps {
  pictures: PracticePicture[];
  /** Positions of the chosen ones. */
  ticked?: number[];
  onTap: (picture: PracticePicture, position: number) => void;
}

/** Practice pictures to choose from. */
export const Tiles = ({ pictures, ticked = [], onTap }: TilesProps) => (
  <ul class="camera-tiles">
    {pictures.map((picture, position) => (
      <li key={picture.name}>
        <button type="button" aria-pressed={ticked.includes(position)} onClick={() => onTap(picture, position)}>
          <Thumbnail of={picture} />
          {picture.name}
        </button>
      </li>
    ))}
  </ul>
);

const drawn = new WeakMap<HTMLElement, PracticePicture>();
async function draw(place: HTMLElement, picture: PracticePicture) {
  if (drawn.get(place) === picture) return;
  drawn.set(place, picture);
  place.replaceChildren(await picture.draw());
}
const Thumbnail = ({ of: picture }: { of: PracticePicture }) => (
  <div
    ref={(place) => {
      if (place) draw(place, picture);
    }}
  />
);

interface FileButtonProps {
  children: string;
  /** Takes a new photo where the device can. */
  camera?: boolean;
  multiple?: boolean;
  kind?: 'image' | 'video';
  onFiles: (files: File[]) => void;
}
/** Pictures from the device itself. */
export const FileButton = ({ children, camera, multiple, kind = 'image', onFiles }: FileButtonProps) => (
  <label class="btn btn-main">
    {children}
    <input
      type="file"
      accept={`${kind}/*`}
      multiple={multiple}
      {...(camera && { capture: 'environment' })}
      onChange={({ currentTarget }) => {
        const files = [...(currentTarget.files ?? [])];
        currentTarget.value = '';
        if (files.length) onFiles(files);
      }}
    />
  </label>
);
