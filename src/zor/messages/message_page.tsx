import './messages.css';
import { Page } from '../../common/ui/pieces';
import type { MessageParams } from './messages';
import { linesOf, type Piece, piecesOf, RichText } from './rich_text';

interface Props extends Partial<MessageParams> {
  /** In one piece, as notices are; else line by line. */
  whole?: boolean;
  onLink?: (piece: Piece) => unknown;
}
/** One message, to be read. What its source has settled since is inactive. */
export function MessagePage({ msgTitle, msgContent, createTime, msgSource, whole, onLink }: Props) {
  const settled = msgSource === '30';
  return (
    <Page title="消息详情">
      <article class="card message">
        <h2>【{msgTitle}】</h2>
        <time>{createTime}</time>
        {whole ? (
          <p>
            <RichText of={piecesOf(msgContent)} />
          </p>
        ) : (
          <ol class={settled ? 'is-inactive' : ''}>
            {linesOf(msgContent).map((line, at) => (
              <li key={at}>
                <b>{at + 1}</b>
                <div>
                  <RichText of={line} onLink={settled ? undefined : onLink} />
                </div>
              </li>
            ))}
          </ol>
        )}
      </article>
    </Page>
  );
}
