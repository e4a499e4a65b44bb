// Sheets over the table, one at a time. In automated runs their buttons press themselves.
import { make } from '../../shared/page/elements.ts';
import { openSheets, sheetButton } from '../../shared/page/sheets.ts';
import { playsItself } from '../automation.ts';

interface Sheet {
  title: string;
  parts: readonly (Node | string)[];
  buttons: readonly HTMLButtonElement[];
  className?: string;
  /** Gets the highlight, in place of the first button. */
  focus?: HTMLElement;
  /** Back closes it: it only shows something. */
  isOpenEnded?: boolean;
}

export interface Overlay {
  readonly isOpen: boolean;
  readonly canClose: boolean;
  show(sheet: Sheet): void;
  /** Hides it and gives the highlight back. */
  close(): void;
  /** A button that closes the sheet first. */
  button(label: string, act?: () => void, isMain?: boolean): HTMLButtonElement;
  buttons(): HTMLButtonElement[];
}

export function openOverlay(stage: HTMLElement, giveBack: () => void): Overlay {
  const sheets = openSheets(stage);
  let canClose = false;

  function close(): void {
    sheets.close();
    giveBack();
  }

  return {
    get isOpen() {
      return sheets.shown !== undefined;
    },
    get canClose() {
      return canClose && sheets.shown !== undefined;
    },
    show({ title, parts, buttons, className, focus, isOpenEnded = false }) {
      canClose = isOpenEnded;
      const heading = make('h2', {}, title);
      const row = make('div', { className: 'row' }, ...buttons);
      sheets.open([heading, ...parts, row], { label: title, focus, className });
    },
    close,
    button: (label, act = () => {}, isMain = true) =>
      sheetButton(
        label,
        () => {
          close();
          act();
        },
        isMain,
      ),
    buttons: sheets.buttons,
  };
}

/** What an automated run would have to press by itself. */
export function pressSoon(button: HTMLButtonElement, ms: number): void {
  if (playsItself()) setTimeout(() => button.isConnected && button.click(), ms);
}
