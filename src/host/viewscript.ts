// Runs in every document of a foreign page before the page's own scripts.
import { watchPage } from '../shell/viewpage.ts';
import { kindOf, signalOf, webKey } from './viewkeys.ts';

watchPage({ key: (partition, event) => webKey(kindOf(partition), event), signal: signalOf });
