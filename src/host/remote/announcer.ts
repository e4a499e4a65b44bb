// Tells the home network that the PC is here, under the addresses that it has at the time.
import { hostname, networkInterfaces } from 'node:os';
import { Bonjour } from 'bonjour-service';
import { SERVICE, serviceName } from './protocol.ts';

/** A PC starts before its network is up, or is carried to another one. */
const LOOK_MS = 5000;
/** Taking the announcement back must not hold up the program's end. */
const FAREWELL_MS = 1000;

/** Only names below "local" are asked for on the home network. */
const localName = (host: string) => `${host.split('.')[0] || 'parlune'}.local`;

const addresses = () =>
  Object.values(networkInterfaces())
    .flatMap((found) => found?.map(({ address }) => address))
    .join();

/** Answers what takes the announcement back. Without one the phone is given the address by hand. */
export function announce(port: number): () => Promise<void> {
  const complain = (error: Error) => console.error("Can't announce the phone remote:", error.message);
  function open(): Bonjour {
    const opened = new Bonjour(undefined, complain);
    // It tells some errors only here, as when another program has the port of all announcements for itself.
    // biome-ignore lint/complexity/useLiteralKeys: it has no other way to them
    opened['server'].mdns.on('error', complain);
    return opened;
  }
  const publish = (isFirst: boolean) =>
    announcer.publish({
      name: serviceName(hostname()),
      type: SERVICE,
      port,
      host: localName(hostname()),
      // Later it would find its own name taken.
      probe: isFirst,
    });

  let announcer = open();
  let known = addresses();
  publish(true);
  const timer = setInterval(() => {
    const now = addresses();
    if (now === known) return;
    known = now;
    // A network that comes back under the same address would no longer bring the phones' questions to the former one.
    const former = announcer;
    announcer = open();
    former.unpublishAll(() => former.destroy(() => publish(false)));
  }, LOOK_MS);
  return () =>
    new Promise((done) => {
      clearInterval(timer);
      setTimeout(done, FAREWELL_MS).unref();
      announcer.unpublishAll(() => announcer.destroy(() => done()));
    });
}
