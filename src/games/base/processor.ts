// Whether a graphics card draws the page. Where none does, blur and large transparent shapes cost a game its flow.

const BY_PROCESSOR = /swiftshader|llvmpipe|softpipe|basic render|software/i;

/** Costs some milliseconds: ask once. "#full" behind the page's address denies it. */
export function drawsByProcessor(): boolean {
  if (location.hash === '#full') return false;
  const gl = document.createElement('canvas').getContext('webgl2');
  if (!gl) return true;
  const detail = gl.getExtension('WEBGL_debug_renderer_info');
  const name = String(gl.getParameter(detail ? detail.UNMASKED_RENDERER_WEBGL : gl.RENDERER));
  gl.getExtension('WEBGL_lose_context')?.loseContext();
  return BY_PROCESSOR.test(name);
}
