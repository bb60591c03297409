import { ComponentFixture, TestBed } from '@angular/core/testing';
import { LoadingController } from '@ionic/angular/loading-controller';
import { ToastController } from '@ionic/angular/toast-controller';
import { ToastHelper } from '../../core/toast-helper';
import { nativePhotos } from '../../platform/camera';
import { cameraPreview } from '../../platform/camera-preview';
import { CameraPreviewComponent } from './camera-preview.component';

const dismiss = vi.fn();
let fixture: ComponentFixture<CameraPreviewComponent>;
let camera: CameraPreviewComponent;
let toasts: string[];

beforeEach(() => {
  vi.useFakeTimers();
  dismiss.mockReset();
  toasts = [];
  vi.spyOn(ToastHelper.prototype, 'showColoured').mockImplementation(
    async (_colour, message, limit) => void toasts.push(message.zvtranslate(limit)),
  );
  vi.spyOn(console, 'warn').mockReturnValue();
  vi.spyOn(nativePhotos, 'requestCameraPermission').mockResolvedValue(true);
  vi.spyOn(nativePhotos, 'requestLibraryPermission').mockResolvedValue(true);
  for (const step of ['start', 'stop', 'flip', 'setFlash', 'setZoom'] as const) {
    vi.spyOn(cameraPreview, step).mockResolvedValue();
  }
  const indicator = { present: vi.fn(), dismiss: vi.fn() };
  TestBed.configureTestingModule({
    providers: [
      { provide: LoadingController, useValue: { create: async () => indicator } },
      { provide: ToastController, useValue: {} },
    ],
  });
  mockImageProcessing();
  fixture = TestBed.createComponent(CameraPreviewComponent);
  camera = fixture.componentInstance;
  camera.modal = { dismiss } as unknown as HTMLIonModalElement;
});

/** jsdom can't decode or draw images: each processed picture becomes the same data URL. */
function mockImageProcessing(): void {
  HTMLImageElement.prototype.decode = async function () {
    if (this.src.includes('broken')) throw new Error('no picture');
  };
  const surface = { setTransform: vi.fn(), drawImage: vi.fn() } as unknown as CanvasRenderingContext2D;
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue(surface as never);
  vi.spyOn(HTMLCanvasElement.prototype, 'toDataURL').mockReturnValue('data:,drawn');
}

async function open(props: Partial<CameraPreviewComponent> = {}): Promise<void> {
  Object.assign(camera, props);
  fixture.detectChanges();
  await vi.advanceTimersByTimeAsync(300);
}

async function pickFromLibrary(...paths: string[]): Promise<void> {
  vi.spyOn(nativePhotos, 'pickPhotos').mockResolvedValue(paths.map((webPath) => ({ webPath, format: 'jpeg' })));
  void camera.openGallery();
  await vi.advanceTimersByTimeAsync(300);
}

it('makes the page transparent only while the camera is running', async () => {
  await open();
  expect([camera.isCameraLive, document.body.className]).toEqual([true, 'camera-active']);
  camera.ionViewWillLeave();
  expect([camera.isCameraLive, document.body.className]).toEqual([false, '']);
  expect(cameraPreview.stop).toHaveBeenCalledTimes(1);
});

it('stops a camera that starts only after the modal was closed', async () => {
  let started!: () => void;
  vi.spyOn(cameraPreview, 'start').mockReturnValue(new Promise((resolve) => (started = resolve)));
  await open();
  camera.ionViewWillLeave();
  started();
  await vi.advanceTimersByTimeAsync(300);
  expect([camera.isCameraLive, document.body.className]).toEqual([false, '']);
  expect(cameraPreview.stop).toHaveBeenCalledTimes(2);
});

it('closes the modal if the camera permission is denied or the camera does not start', async () => {
  vi.spyOn(nativePhotos, 'requestCameraPermission').mockResolvedValueOnce(false);
  await open();
  expect(dismiss).toHaveBeenLastCalledWith(undefined, 'cancel');
  vi.spyOn(cameraPreview, 'start').mockRejectedValue(new Error('in use'));
  await camera.initializeCamera();
  expect(dismiss).toHaveBeenLastCalledWith({ error: 'in use' }, 'error');
});

it('switches the camera only if the other one works', async () => {
  vi.spyOn(cameraPreview, 'flip').mockRejectedValueOnce(new Error('in use'));
  await open();
  await camera.switchCamera();
  expect(camera.currentCamera).toBe('rear');
  await camera.switchCamera();
  expect(camera.currentCamera).toBe('front');
});

it('ignores double taps on the shutter and on the confirm button', async () => {
  vi.spyOn(cameraPreview, 'capture').mockResolvedValue('data:,photo');
  await open();
  await Promise.all([camera.capturePhoto(), camera.capturePhoto()]);
  expect(cameraPreview.capture).toHaveBeenCalledTimes(1);
  await Promise.all([camera.confirmPreview(), camera.confirmPreview()]);
  expect(dismiss.mock.calls).toEqual([[{ photo: 'data:,drawn' }, 'confirm']]);
});

it('returns all readable photos of the library, redrawn without their location data', async () => {
  vi.spyOn(nativePhotos, 'readAsDataUrl').mockImplementation(async ({ webPath }) => {
    if (webPath === 'missing') throw new Error('404');
    return `data:,${webPath}`;
  });
  await open({ allowMultiple: true, maxSelection: 4 });
  await pickFromLibrary('a', 'missing', 'broken', 'b');
  expect(dismiss).toHaveBeenLastCalledWith({ photos: ['data:,drawn', 'data:,drawn'] }, 'confirm');
  await pickFromLibrary('missing');
  expect(dismiss).toHaveBeenLastCalledWith(undefined, 'cancel');
  await pickFromLibrary('broken');
  expect(dismiss).toHaveBeenLastCalledWith(undefined, 'error');
  expect(toasts).toEqual(['Failed to read images', 'Failed to process images. Please try again.']);
});

it('starts the camera again after too many photos were picked', async () => {
  await open({ allowMultiple: true, maxSelection: 1 });
  await pickFromLibrary('a', 'b');
  expect(toasts).toEqual(['Max 1 images allowed.']);
  await vi.advanceTimersByTimeAsync(300);
  expect([dismiss.mock.calls, camera.isCameraLive]).toEqual([[], true]);
  vi.spyOn(nativePhotos, 'pickPhotos').mockRejectedValue(new Error('User cancelled photos app'));
  void camera.openGallery();
  await vi.advanceTimersByTimeAsync(300);
  expect(toasts).toHaveLength(1);
  expect(dismiss).toHaveBeenLastCalledWith(undefined, 'cancel');
});
