// The page of the window that shows when the program's folder can't be written to.
import { installCorner } from './frame/corner.ts';

const element = (id: string) => document.getElementById(id) as HTMLElement;

element('folder').textContent = new URLSearchParams(location.search).get('folder');
element('again').addEventListener('click', () => pc?.rescueTryAgain?.());
installCorner();
element('again').focus();
