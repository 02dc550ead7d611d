import { Card, Page } from './pieces';
import { makeSignature, SignatureArea } from './signature';
import type { States } from './states';

const signature = makeSignature();

export default {
  'a signature': () => (
    <Page title="签名">
      <Card title="客户签名">
        <SignatureArea of={signature} height={300} />
      </Card>
    </Page>
  ),
} satisfies States;
