import { AfterViewInit, Component, inject, Input } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { translate } from '../../core/i18n/translate';
import { ToastHelper } from '../../core/toast-helper';
import { nativePhotos } from '../../platform/camera';
import { CameraPosition, cameraPreview } from '../../platform/camera-preview';
import { AppSharedModule } from '../app-shared';
import { ImageSearchUpload } from '../image-search/image-search-upload';
import { fingerDistance, focusMarkerPosition, pinchedZoom } from './camera-gestures';
import { messageOf, readPhotos, wasCancelled } from './picked-photos';
import { fixFrontCameraOrientationBeforeCrop, processImage, scaleImage } from './picture-processing';

/** What the modal is dismissed with. Pictures are data addresses. */
export interface CameraPreviewResult {
  photo?: string;
  photos?: string[];
  /** What went wrong, when the customer has not been told yet. */
  error?: string;
}

const MAX_PHOTO_WIDTH_PX = 1080;

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

/**
 * The app's one camera, as a full-screen modal that `CameraOpener` opens. The phone draws the live picture behind the
 * page, which is transparent in the meantime.
 */
@Component({
  selector: 'app-camera-preview',
  imports: [AppSharedModule],
  templateUrl: './camera-preview.component.html',
  styleUrl: './camera-preview.component.css',
  host: { '[class.live]': 'isCameraLive' },
})
export class CameraPreviewComponent implements AfterViewInit {
  /** The picture is for a photo search, which starts from here. */
  @Input() forImageSearch = false;
  @Input() allowMultiple = false;
  @Input() maxSelection = 9;

  /** Set by the framework. */
  modal!: HTMLIonModalElement;

  currentCamera: CameraPosition = 'rear';
  isCameraLive = false;
  /** Waits for the customer to keep it or to take another. */
  lastPhoto?: string;
  flashEnabled = false;
  zoomLevel = 1;
  showFocusIndicator = false;
  focusIndicatorX = 0;
  focusIndicatorY = 0;

  private pinchStartDistance?: number;
  private pinchStartZoom = 1;
  private focusIndicatorTimeout?: ReturnType<typeof setTimeout>;
  private busy = false;
  /** The phone takes a while to start its camera: the customer may have gone on by then. */
  private cameraWanted = false;

  private readonly loadingCtrl = inject(LoadingController);
  private readonly navCtrl = inject(NavController);
  private readonly toasts = inject(ToastHelper);

  ngAfterViewInit(): void {
    void this.initializeCamera();
  }

  /** Whoever closes the modal, the camera goes off and the page under it comes back. */
  ionViewWillLeave(): void {
    clearTimeout(this.focusIndicatorTimeout);
    void this.stopPreview();
  }

  async initializeCamera(): Promise<void> {
    this.cameraWanted = true;
    try {
      if (!(await nativePhotos.requestCameraPermission())) return await this.dismiss('cancel');
      if (!this.cameraWanted) return;
      await cameraPreview.start('camera-container', this.currentCamera);
      await wait(200);
      if (!this.cameraWanted) return await cameraPreview.stop();
      this.setLive(true);
      await cameraPreview.setFlash(this.flashEnabled);
      await cameraPreview.setZoom(this.zoomLevel);
    } catch (error) {
      console.warn('The camera did not start:', error);
      if (this.cameraWanted) await this.dismiss('error', { error: messageOf(error) });
    }
  }

  capturePhoto(): Promise<void> {
    return this.once(async () => {
      if (!this.isCameraLive) return;
      let photo = await cameraPreview.capture();
      await this.stopPreview();
      if (this.currentCamera === 'front') photo = await fixFrontCameraOrientationBeforeCrop(photo);
      this.lastPhoto = await scaleImage(photo, MAX_PHOTO_WIDTH_PX);
    });
  }

  retakePhoto(): Promise<void> {
    return this.once(() => {
      this.lastPhoto = undefined;
      return this.initializeCamera();
    });
  }

  confirmPreview(): Promise<void> {
    return this.once(() => this.confirmPhoto(this.lastPhoto!));
  }

  closeCamera(): Promise<void> {
    return this.dismiss('cancel');
  }

  switchCamera(): Promise<void> {
    return this.once(async () => {
      if (!this.isCameraLive) return;
      this.currentCamera = this.currentCamera === 'rear' ? 'front' : 'rear';
      await cameraPreview.flip();
    });
  }

  async toggleFlash(): Promise<void> {
    if (!this.isCameraLive) return;
    this.flashEnabled = !this.flashEnabled;
    await cameraPreview.setFlash(this.flashEnabled);
  }

  startPinch(event: TouchEvent): void {
    if (!this.isCameraLive || event.touches.length !== 2) return;
    event.preventDefault();
    this.pinchStartDistance = fingerDistance(event.touches);
    this.pinchStartZoom = this.zoomLevel;
  }

  pinch(event: TouchEvent): void {
    if (!this.pinchStartDistance || event.touches.length !== 2) return;
    event.preventDefault();
    const zoom = pinchedZoom(this.pinchStartZoom, fingerDistance(event.touches) / this.pinchStartDistance);
    if (zoom === this.zoomLevel) return;
    this.zoomLevel = zoom;
    void cameraPreview.setZoom(zoom);
  }

  endPinch(event: TouchEvent): void {
    if (event.touches.length < 2) this.pinchStartDistance = undefined;
  }

  /** The phone's camera finds its focus by itself: the marker only answers the finger. */
  handleTapToFocus({ clientX, clientY, currentTarget }: MouseEvent): void {
    if (!this.isCameraLive) return;
    const area = (currentTarget as HTMLElement).getBoundingClientRect();
    ({ x: this.focusIndicatorX, y: this.focusIndicatorY } = focusMarkerPosition({ x: clientX, y: clientY }, area));
    this.showFocusIndicator = true;
    clearTimeout(this.focusIndicatorTimeout);
    this.focusIndicatorTimeout = setTimeout(() => (this.showFocusIndicator = false), 1500);
  }

  openGallery(): Promise<void> {
    return this.once(async () => {
      if (!(await nativePhotos.requestLibraryPermission())) return;
      await this.stopPreview();
      await wait(200);
      await (this.allowMultiple ? this.openGalleryMultiple() : this.openGallerySingle());
    });
  }

  private async openGallerySingle(): Promise<void> {
    const photo = await nativePhotos.pickPhoto().catch(() => undefined);
    await (photo ? this.confirmPhoto(photo, 'Failed to process image. Please try again.') : this.dismiss('cancel'));
  }

  private async openGalleryMultiple(): Promise<void> {
    try {
      const picked = await nativePhotos.pickPhotos(this.maxSelection);
      if (!picked.length) return await this.dismiss('cancel');
      if (picked.length > this.maxSelection) {
        this.tell('warning', 'Max {0} images allowed.', this.maxSelection);
        return await this.initializeCamera();
      }
      const { photos, hasReadAny: wereRead } = await readPhotos(picked, this.loadingCtrl, translate('Processing...'));
      if (photos.length) return await this.dismiss('confirm', { photos });
      this.tell('danger', wereRead ? 'Failed to process images. Please try again.' : 'Failed to read images');
      await this.dismiss(wereRead ? 'error' : 'cancel');
    } catch (error) {
      if (!wasCancelled(error)) this.tell('danger', 'Failed to read images');
      await this.dismiss('cancel');
    }
  }

  private async confirmPhoto(photo: string, error = 'Unable to read image. Please try again.'): Promise<void> {
    const fitted = await processImage(photo, this.forImageSearch);
    if (!fitted) {
      this.tell('danger', error);
      return this.dismiss('error');
    }
    if (!this.forImageSearch) return this.dismiss('confirm', { photo: fitted });
    // goes on after the camera has closed, and shows its indicator first
    void ImageSearchUpload.open(fitted, this.loadingCtrl, this.navCtrl, this.toasts);
    await wait(100);
    await this.dismiss('confirm', { photo: fitted });
  }

  private async dismiss(role: 'confirm' | 'cancel' | 'error', data?: CameraPreviewResult): Promise<void> {
    await this.modal.dismiss(data, role);
  }

  private async stopPreview(): Promise<void> {
    this.cameraWanted = false;
    this.setLive(false);
    await cameraPreview.stop();
  }

  /** The live picture lies behind the whole app, which shows it through while the body has this class. */
  private setLive(live: boolean): void {
    this.isCameraLive = live;
    document.body.classList.toggle('camera-active', live);
  }

  private tell(color: 'warning' | 'danger', message: string, limit?: number): void {
    void this.toasts.showColoured(color, message, limit);
  }

  /** A second tap counts for nothing until what the first one began is over. */
  private async once(step: () => Promise<void>): Promise<void> {
    if (this.busy) return;
    this.busy = true;
    await step().catch((error) => console.warn('The camera could not do it:', error));
    this.busy = false;
  }
}
