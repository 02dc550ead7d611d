import { useEffect, useRef } from 'preact/hooks';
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

function Thumbnail({ of: picture }: { of: PracticePicture }) {
  const place = useRef<HTMLDivElement>(null);
  useEffect(() => {
    Promise.resolve(picture.draw()).then((drawn) => place.current?.replaceChildren(drawn));
  }, [picture]);
  return <div ref={place} />;
}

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
      capture={camera ? 'environment' : undefined}
      onChange={({ currentTarget }) => {
        const files = [...(currentTarget.files ?? [])];
        // Emptied, so that the same file can be chosen again.
        currentTarget.value = '';
        if (files.length) onFiles(files);
      }}
    />
  </label>
);
