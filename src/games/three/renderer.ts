// Draws a 3D game: bloom on what is brighter than white, shadows, and steps down where the machine can't keep up.
import {
  CustomToneMapping,
  HalfFloatType,
  Light,
  type PerspectiveCamera,
  type Scene,
  Vector2,
  type WebGLProgram,
  WebGLRenderer,
  WebGLRenderTarget,
} from 'three';
import { EffectComposer } from 'three/addons/postprocessing/EffectComposer.js';
import { OutputPass } from 'three/addons/postprocessing/OutputPass.js';
import { RenderPass } from 'three/addons/postprocessing/RenderPass.js';
import { UnrealBloomPass } from 'three/addons/postprocessing/UnrealBloomPass.js';
import { lightAtCorners } from './corners.ts';
import { siftCrowds } from './crowd.ts';
import { FRUGAL, TV } from './device.ts';
import { endOpening, stayClosed, titleStands } from './opening.ts';
import { watchQuality } from './quality.ts';
import { setTone } from './tone.ts';

export interface RendererOptions {
  /** Strength, radius, threshold; null for none. */
  bloom?: readonly [strength: number, radius: number, threshold: number] | null;
  shadows?: boolean;
  exposure?: number;
  clear?: string;
}

export interface Renderer3D {
  readonly renderer: WebGLRenderer;
  /** Says what to draw. Before the first frame. */
  build(scene: Scene, camera: PerspectiveCamera): void;
  /** Fits the picture to the window; the page's own changes of size are heard anyway. */
  resize(): void;
  /** 2 with everything, 1 with one pixel for each of the page, 0 without bloom and shadows. */
  readonly quality: 0 | 1 | 2;
  /** Watches how fast frames come, and draws one. */
  render(dt: number): void;
}

const SAMPLES = 4;
/** Of each frame, until all shaders are made. */
const SHADERS_MS = 8;

/** Asks whether all is drawn that has been given to the graphics so far. */
function watchDrawing(gl: WebGL2RenderingContext): () => boolean {
  // There is none when the graphics have just failed: then nothing is waited for.
  const fence = gl.fenceSync(gl.SYNC_GPU_COMMANDS_COMPLETE, 0);
  gl.flush();
  return () => !fence || gl.getSyncParameter(fence, gl.SYNC_STATUS) !== gl.UNSIGNALED;
}

function tryRenderer(): WebGLRenderer | undefined {
  try {
    return new WebGLRenderer({ antialias: !TV && !FRUGAL, powerPreference: 'high-performance' });
  } catch {
    // The engine has told the console why.
    return undefined;
  }
}

/** Waits for the title: what it says must stand there before. */
export async function makeRenderer({
  bloom = [0.8, 0.5, 0.6],
  shadows = false,
  exposure = 1,
  clear = '#06021a',
}: RendererOptions = {}): Promise<Renderer3D> {
  await titleStands();
  setTone();
  if (FRUGAL) lightAtCorners();
  const renderer = tryRenderer() ?? (await stayClosed());
  const canvas = renderer.domElement;
  renderer.toneMapping = CustomToneMapping;
  renderer.toneMappingExposure = exposure;
  renderer.setClearColor(clear);
  renderer.shadowMap.enabled = shadows && !FRUGAL && !TV;

  const watch = watchQuality(FRUGAL ? 'processor' : TV ? 'tv' : 'card');
  let scene: Scene;
  let camera: PerspectiveCamera;
  let chain: EffectComposer | undefined;
  let glow: UnrealBloomPass | undefined;
  let unmade: WebGLProgram[] | undefined;
  let isFirstDrawn: (() => boolean) | undefined;

  function resize(): void {
    const ratio = watch.ratio(innerWidth, innerHeight, devicePixelRatio || 1);
    renderer.setPixelRatio(ratio);
    renderer.setSize(innerWidth, innerHeight);
    chain?.setPixelRatio(ratio);
    chain?.setSize(innerWidth, innerHeight);
    glow?.setSize(innerWidth / 2, innerHeight / 2);
    if (!camera) return;
    camera.aspect = innerWidth / innerHeight;
    camera.updateProjectionMatrix();
  }
  addEventListener('resize', resize);

  function stepDown(): void {
    resize();
    if (watch.quality > 0) return;
    scene.traverse((object) => {
      if (object instanceof Light) object.castShadow = false;
    });
  }

  /** Makes a shader or two, for all of them at once would hold up the title. True when there are no more. */
  function makeShaders(): boolean {
    if (!unmade) {
      renderer.setRenderTarget(chain?.readBuffer ?? null);
      renderer.compile(scene, camera);
      renderer.setRenderTarget(null);
      unmade = [...(renderer.info.programs ?? [])];
    }
    const end = performance.now() + SHADERS_MS;
    while (unmade.length && performance.now() < end) unmade.pop()?.getUniforms();
    return !unmade.length;
  }

  return {
    renderer,
    build(newScene, newCamera) {
      [scene, camera] = [newScene, newCamera];
      if (!FRUGAL) {
        const target = new WebGLRenderTarget(1, 1, { type: HalfFloatType, samples: TV ? 0 : SAMPLES });
        chain = new EffectComposer(renderer, target);
        chain.addPass(new RenderPass(scene, camera));
        if (bloom) {
          glow = new UnrealBloomPass(new Vector2(innerWidth / 2, innerHeight / 2), ...bloom);
          chain.addPass(glow);
        }
        chain.addPass(new OutputPass());
      }
      resize();
    },
    resize,
    get quality() {
      return watch.quality;
    },
    render(dt) {
      if (!isFirstDrawn && !makeShaders()) return;
      // The first picture takes the graphics long. On the page it would hold up everything else.
      if (isFirstDrawn && !canvas.isConnected) {
        if (isFirstDrawn()) {
          document.body.prepend(canvas);
          endOpening();
        }
        return;
      }
      if (canvas.isConnected && watch.frame(dt)) stepDown();
      if (FRUGAL) siftCrowds(camera);
      if (chain && (watch.quality > 0 || !glow)) chain.render(dt);
      else renderer.render(scene, camera);
      isFirstDrawn ??= watchDrawing(renderer.getContext() as WebGL2RenderingContext);
    },
  };
}
