// Page elements made in code. Texts go in as text, so nothing stored can ever become markup.

type Child = Node | string;

/** An element with its properties (`className`, `onclick`, `disabled`, `ariaLabel` …) and what it holds. */
export function make<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  properties: Partial<HTMLElementTagNameMap[Tag]> = {},
  ...children: readonly Child[]
): HTMLElementTagNameMap[Tag] {
  const element = Object.assign(document.createElement(tag), properties);
  element.append(...children);
  return element;
}

/** A vector drawing, as large as its style says. The markup is the game's own. */
export function drawing(viewBox: string, markup: string): SVGSVGElement {
  const svg = document.createElementNS('http://www.w3.org/2000/svg', 'svg');
  svg.setAttribute('viewBox', viewBox);
  svg.setAttribute('aria-hidden', 'true');
  svg.innerHTML = markup;
  return svg;
}

/** A tile of random grey dots for a style's background: the grain of cloth. Each is more or less see-through. */
export function grain(size: number, mostOpacity: number): string {
  const canvas = make('canvas', { width: size, height: size });
  const c = canvas.getContext('2d');
  if (!c) return 'none';
  const image = c.createImageData(size, size);
  for (let at = 0; at < image.data.length; at += 4) {
    image.data.fill(256 * Math.random(), at, at + 3);
    image.data[at + 3] = 255 * mostOpacity * Math.random();
  }
  c.putImageData(image, 0, 0);
  return `url(${canvas.toDataURL()})`;
}

/** The page would lay itself out anew even for the same text. */
export function write(element: Element, text: string): void {
  if (element.textContent !== text) element.textContent = text;
}
