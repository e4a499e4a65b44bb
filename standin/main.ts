// The stand-in as a process of its own: it tells its parent where it listens and ends with it.
import { startStandIn } from './server.ts';
import { SERVICES } from './services.ts';
import { writeChannels } from './tv/service.ts';

const { port, key } = await startStandIn(SERVICES);
process.send?.({ port, key });
// The window asks for them as soon as it is there.
writeChannels();
process.on('disconnect', () => process.exit(0));
