import { CameraPosition, CameraPreview } from '@capacitor-community/camera-preview';
import { platformName } from './device';

export type { CameraPosition };

/** Some phones can't, and nothing is lost. */
const ignored = () => undefined;

/** The live picture of the phone's camera. The phone draws it behind the page, which has to let it show through. */
export const cameraPreview = {
  /** Fails when another app holds the camera, for example. */
  async start(container: string, position: CameraPosition): Promise<void> {
    const { width, height } = window.screen;
    const view = { parent: container, width, height, toBack: true };
    await CameraPreview.start({ ...view, position, disableAudio: true, enableZoom: true });
  },

  async stop(): Promise<void> {
    await CameraPreview.stop().catch(ignored);
  },

  /** A JPEG picture as a data address. */
  async capture(): Promise<string> {
    // an iPhone takes every quality under 100 for 0
    const quality = platformName() === 'ios' ? 100 : 90;
    const { value } = await CameraPreview.capture({ quality, width: 960, height: 720 });
    return value.startsWith('data:') ? value : `data:image/jpeg;base64,${value}`;
  },

  async flip(): Promise<void> {
    await CameraPreview.flip().catch(ignored);
  },

  async setFlash(on: boolean): Promise<void> {
    const flashMode = on ? 'on' : 'off';
    const { result } = await CameraPreview.getSupportedFlashModes().catch(() => ({ result: [] as string[] }));
    if (result.includes(flashMode)) await CameraPreview.setFlashMode({ flashMode }).catch(ignored);
  },

  /** From 1 to 10. */
  async setZoom(zoom: number): Promise<void> {
    // not part of every version of the plugin, which follows the fingers by itself then
    const plugin = CameraPreview as typeof CameraPreview & { setZoom(options: { zoom: number }): Promise<void> };
    await plugin.setZoom({ zoom }).catch(ignored);
  },
};
