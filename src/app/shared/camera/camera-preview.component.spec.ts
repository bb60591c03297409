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
let told: string[];

beforeEach(() => {
  vi.useFakeTimers();
  dismiss.mockReset();
  told = [];
  vi.spyOn(ToastHelper.prototype, 'showColoured').mockImplementation(
    async (_colour, message, limit) => void told.push(message.zvtranslate(limit)),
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
  draw();
  fixture = TestBed.createComponent(CameraPreviewComponent);
  camera = fixture.componentInstance;
  camera.modal = { dismiss } as unknown as HTMLIonModalElement;
});

/** This browser has no eyes: each picture becomes the same drawing. */
function draw(): void {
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

/** What the library gives, when it is asked for several photos. */
async function pick(...paths: string[]): Promise<void> {
  vi.spyOn(nativePhotos, 'pickPhotos').mockResolvedValue(paths.map((webPath) => ({ webPath, format: 'jpeg' })));
  void camera.openGallery();
  await vi.advanceTimersByTimeAsync(300);
}

it('lets the camera show through the page only while it runs', async () => {
  await open();
  expect([camera.isCameraLive, document.body.className]).toEqual([true, 'camera-active']);
  camera.ionViewWillLeave();
  expect([camera.isCameraLive, document.body.className]).toEqual([false, '']);
  expect(cameraPreview.stop).toHaveBeenCalledTimes(1);
});

it('switches a camera off that starts after the customer has left', async () => {
  let started!: () => void;
  vi.spyOn(cameraPreview, 'start').mockReturnValue(new Promise((resolve) => (started = resolve)));
  await open();
  camera.ionViewWillLeave();
  started();
  await vi.advanceTimersByTimeAsync(300);
  expect([camera.isCameraLive, document.body.className]).toEqual([false, '']);
  expect(cameraPreview.stop).toHaveBeenCalledTimes(2);
});

it('closes without the right to use the camera, or when it does not start', async () => {
  vi.spyOn(nativePhotos, 'requestCameraPermission').mockResolvedValueOnce(false);
  await open();
  expect(dismiss).toHaveBeenLastCalledWith(undefined, 'cancel');
  vi.spyOn(cameraPreview, 'start').mockRejectedValue(new Error('in use'));
  await camera.initializeCamera();
  expect(dismiss).toHaveBeenLastCalledWith({ error: 'in use' }, 'error');
});

it('takes one photo at a time, and hands it over once', async () => {
  vi.spyOn(cameraPreview, 'capture').mockResolvedValue('data:,photo');
  await open();
  await Promise.all([camera.capturePhoto(), camera.capturePhoto()]);
  expect(cameraPreview.capture).toHaveBeenCalledTimes(1);
  await Promise.all([camera.confirmPreview(), camera.confirmPreview()]);
  expect(dismiss.mock.calls).toEqual([[{ photo: 'data:,drawn' }, 'confirm']]);
});

it('hands over the photos of the library that can be read, drawn anew without their place', async () => {
  vi.spyOn(nativePhotos, 'readAsDataUrl').mockImplementation(async ({ webPath }) => {
    if (webPath === 'missing') throw new Error('404');
    return `data:,${webPath}`;
  });
  await open({ allowMultiple: true, maxSelection: 4 });
  await pick('a', 'missing', 'broken', 'b');
  expect(dismiss).toHaveBeenLastCalledWith({ photos: ['data:,drawn', 'data:,drawn'] }, 'confirm');
  await pick('missing');
  expect(dismiss).toHaveBeenLastCalledWith(undefined, 'cancel');
  await pick('broken');
  expect(dismiss).toHaveBeenLastCalledWith(undefined, 'error');
  expect(told).toEqual(['Failed to read images', 'Failed to process images. Please try again.']);
});

it('goes on after too many photos', async () => {
  await open({ allowMultiple: true, maxSelection: 1 });
  await pick('a', 'b');
  expect(told).toEqual(['Max 1 images allowed.']);
  await vi.advanceTimersByTimeAsync(300);
  expect([dismiss.mock.calls, camera.isCameraLive]).toEqual([[], true]);
  vi.spyOn(nativePhotos, 'pickPhotos').mockRejectedValue(new Error('User cancelled photos app'));
  void camera.openGallery();
  await vi.advanceTimersByTimeAsync(300);
  expect(told).toHaveLength(1);
  expect(dismiss).toHaveBeenLastCalledWith(undefined, 'cancel');
});
