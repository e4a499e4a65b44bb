// The stand-in as a process of its own: it tells its parent where it listens and ends with it.
import { startStandIn } from './server.ts';
import { SERVICES } from './services.ts';

const { port, key } = await startStandIn(SERVICES);
process.send?.({ port, key });
process.on('disconnect', () => process.exit(0));
