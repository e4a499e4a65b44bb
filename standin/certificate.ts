// A certificate made anew at each start, good for the stand-in's made-up names only.
import { createHash, X509Certificate } from 'node:crypto';
import { generate } from 'selfsigned';

export async function certificate(name: string): Promise<{ cert: string; key: string; keyHash: string }> {
  const made = await generate([{ name: 'commonName', value: name }], {
    keyType: 'ec',
    extensions: [{ name: 'subjectAltName', altNames: [{ type: 2, value: name }] }],
  });
  const publicKey = new X509Certificate(made.cert).publicKey.export({ type: 'spki', format: 'der' });
  return {
    cert: made.cert,
    key: made.private,
    keyHash: createHash('sha256').update(publicKey).digest('base64'),
  };
}
