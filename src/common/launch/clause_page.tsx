import { Card, Page } from '../ui/pieces';
import type { Chapter } from './clause_texts';
import './clause_page.css';

/** The user agreement or the privacy policy, to be read in peace. */
export const ClausePage = ({ title, chapters }: { title: string; chapters: Chapter[] }) => (
  <Page title={title}>
    <Card>
      <article class="clauses">
        {chapters.map((chapter) => (
          <section key={chapter.title}>
            <h2>{chapter.title}</h2>
            {chapter.text.map((line) => (
              <p key={line} class={line.startsWith('·') ? 'point' : ''}>
                {line.replace(/^· /, '')}
              </p>
            ))}
          </section>
        ))}
      </article>
    </Card>
  </Page>
);
