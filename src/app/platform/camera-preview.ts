import { CameraPosition, CameraPreview } from '@capacitor-community/camera-preview';
import { platformName } from './device';

export type { CameraPosition };

/** For calls that some phones don't support. The camera works without them. */
const ignoreError = () => undefined;

/** Live picture of the camera. The page must be transparent in front of it. */
export const cameraPreview = {
  /**
   * Starts the camera behind the page, or in a browser inside the element with this id. Fails if another app uses the camera,
   * for example.
   */
  async start(containerId: string, position: CameraPosition): Promise<void> {
    const { width, height } = window.screen;
    const view = { parent: containerId, width, height, toBack: true };
    await CameraPreview.start({ ...view, position, disableAudio: true, enableZoom: true });
  },

  async stop(): Promise<void> {
    await CameraPreview.stop().catch(ignoreError);
  },

  /** Takes a picture with the running camera, and returns its data URL. */
  async capture(): Promise<string> {
    // iOS treats each quality below 100 as 0
    const quality = platformName() === 'ios' ? 100 : 90;
    const { value } = await CameraPreview.capture({ quality, width: 960, height: 720 });
    return value.startsWith('data:') ? value : `data:image/jpeg;base64,${value}`;
  },

  /** Switches between the rear and the front camera. Fails if the other one can't be used. */
  async flip(): Promise<void> {
    await CameraPreview.flip();
  },

  /** Sets whether pictures are taken with flash, if the camera has one. */
  async setFlash(on: boolean): Promise<void> {
    const flashMode = on ? 'on' : 'off';
    const { result } = await CameraPreview.getSupportedFlashModes().catch(() => ({ result: [] as string[] }));
    if (result.includes(flashMode)) await CameraPreview.setFlashMode({ flashMode }).catch(ignoreError);
  },

  /** Sets the camera's zoom, from 1 to 10, if the plugin supports it. */
  async setZoom(zoom: number): Promise<void> {
    // plugin versions without `setZoom()` zoom by themselves when the customer pinches
    const plugin = CameraPreview as typeof CameraPreview & { setZoom(options: { zoom: number }): Promise<void> };
    await plugin.setZoom({ zoom }).catch(ignoreError);
  },
};
