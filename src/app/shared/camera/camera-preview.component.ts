import { AfterViewInit, Component, inject, Input } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { translate } from '../../core/i18n/translate';
import { ToastHelper } from '../../core/toast-helper';
import { nativePhotos } from '../../platform/camera';
import { CameraPosition, cameraPreview } from '../../platform/camera-preview';
import { AppSharedModule } from '../app-shared';
import { ImageSearchUpload } from '../image-search/image-search-upload';
import { fingerDistance, focusIndicatorPosition, pinchedZoom } from './camera-gestures';
import { messageOf, readPhotos, wasCancelled } from './picked-photos';
import { fixFrontCameraOrientationBeforeCrop, processImage, scaleImage } from './picture-processing';

/** Data with which the modal is dismissed. Photos are data URLs. */
export interface CameraPreviewResult {
  /** The only photo, from the camera or the phone's library. */
  photo?: string;
  /** Photos from the library, if the customer could pick several. */
  photos?: string[];
  /** Error message, if it wasn't shown yet. */
  error?: string;
}

const MAX_PHOTO_WIDTH_PX = 1080;

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

/**
 * Full-screen modal with the camera, opened by `CameraOpener`. The phone draws the live picture behind the page, which is
 * transparent meanwhile.
 */
@Component({
  selector: 'app-camera-preview',
  imports: [AppSharedModule],
  templateUrl: './camera-preview.component.html',
  styleUrl: './camera-preview.component.css',
  host: { '[class.live]': 'isCameraLive' },
})
export class CameraPreviewComponent implements AfterViewInit {
  /** For a photo search, the modal also uploads the photo and opens the results. */
  @Input() forImageSearch = false;
  /** Whether up to `maxSelection` photos can be picked in the phone's library. */
  @Input() allowMultiple = false;
  @Input() maxSelection = 9;

  /** Set by the framework. */
  modal!: HTMLIonModalElement;

  currentCamera: CameraPosition = 'rear';
  isCameraLive = false;
  /** The photo just taken, until the customer keeps or discards it. */
  lastPhoto?: string;
  flashEnabled = false;
  zoomLevel = 1;
  showFocusIndicator = false;
  focusIndicatorX = 0;
  focusIndicatorY = 0;

  private pinchStartDistance?: number;
  private pinchStartZoom = 1;
  private focusIndicatorTimeout?: ReturnType<typeof setTimeout>;
  private isBusy = false;
  /** False once the camera is no longer needed. A camera that is still starting is then stopped after its start. */
  private isCameraWanted = false;

  private readonly loadingCtrl = inject(LoadingController);
  private readonly navCtrl = inject(NavController);
  private readonly toasts = inject(ToastHelper);

  ngAfterViewInit(): void {
    void this.initializeCamera();
  }

  /** Stops the camera, however the modal was closed. */
  ionViewWillLeave(): void {
    clearTimeout(this.focusIndicatorTimeout);
    void this.stopPreview();
  }

  /** Starts the camera. Without permission, or after an error, closes the modal. */
  async initializeCamera(): Promise<void> {
    this.isCameraWanted = true;
    try {
      if (!(await nativePhotos.requestCameraPermission())) return await this.dismiss('cancel');
      if (!this.isCameraWanted) return;
      await cameraPreview.start('camera-container', this.currentCamera);
      // the live picture appears only after a moment
      await wait(200);
      if (!this.isCameraWanted) return await cameraPreview.stop();
      this.setLive(true);
      await cameraPreview.setFlash(this.flashEnabled);
      await cameraPreview.setZoom(this.zoomLevel);
    } catch (error) {
      console.warn('The camera did not start:', error);
      if (this.isCameraWanted) await this.dismiss('error', { error: messageOf(error) });
    }
  }

  /** Takes a photo, stops the camera and shows the photo. */
  capturePhoto(): Promise<void> {
    return this.runExclusively(async () => {
      if (!this.isCameraLive) return;
      let photo = await cameraPreview.capture();
      await this.stopPreview();
      if (this.currentCamera === 'front') photo = await fixFrontCameraOrientationBeforeCrop(photo);
      this.lastPhoto = await scaleImage(photo, MAX_PHOTO_WIDTH_PX);
    });
  }

  /** Discards the photo and starts the camera again. */
  retakePhoto(): Promise<void> {
    return this.runExclusively(() => {
      this.lastPhoto = undefined;
      return this.initializeCamera();
    });
  }

  /** Closes the modal with the photo just taken, and for a photo search opens the results. */
  confirmPreview(): Promise<void> {
    return this.runExclusively(() => this.confirmPhoto(this.lastPhoto!));
  }

  closeCamera(): Promise<void> {
    return this.dismiss('cancel');
  }

  switchCamera(): Promise<void> {
    return this.runExclusively(async () => {
      if (!this.isCameraLive) return;
      await cameraPreview.flip();
      this.currentCamera = this.currentCamera === 'rear' ? 'front' : 'rear';
    });
  }

  async toggleFlash(): Promise<void> {
    if (!this.isCameraLive) return;
    this.flashEnabled = !this.flashEnabled;
    await cameraPreview.setFlash(this.flashEnabled);
  }

  /** Stores the distance of two fingers on the live picture, from which `pinch()` calculates the zoom. */
  startPinch(event: TouchEvent): void {
    if (!this.isCameraLive || event.touches.length !== 2) return;
    event.preventDefault();
    this.pinchStartDistance = fingerDistance(event.touches);
    this.pinchStartZoom = this.zoomLevel;
  }

  /** Changes the zoom in proportion to the distance between the fingers. */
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

  /** Shows the focus indicator for a moment where the live picture was tapped. The camera focuses by itself. */
  handleTapToFocus({ clientX, clientY, currentTarget }: MouseEvent): void {
    if (!this.isCameraLive) return;
    const area = (currentTarget as HTMLElement).getBoundingClientRect();
    ({ x: this.focusIndicatorX, y: this.focusIndicatorY } = focusIndicatorPosition({ x: clientX, y: clientY }, area));
    this.showFocusIndicator = true;
    clearTimeout(this.focusIndicatorTimeout);
    this.focusIndicatorTimeout = setTimeout(() => (this.showFocusIndicator = false), 1500);
  }

  /**
   * Stops the camera, lets the customer pick photos in the phone's library, and closes the modal with them. For a photo
   * search, also opens the results. Does nothing without permission for the library.
   */
  openGallery(): Promise<void> {
    return this.runExclusively(async () => {
      if (!(await nativePhotos.requestLibraryPermission())) return;
      await this.stopPreview();
      await wait(200);
      await (this.allowMultiple ? this.openGalleryMultiple() : this.openGallerySingle());
    });
  }

  /** Lets the customer pick one photo for `confirmPhoto()`. If they pick none, closes the modal. */
  private async openGallerySingle(): Promise<void> {
    const photo = await nativePhotos.pickPhoto().catch(() => undefined);
    await (photo ? this.confirmPhoto(photo, 'Failed to process image. Please try again.') : this.dismiss('cancel'));
  }

  /**
   * Lets the customer pick several photos, and closes the modal with the readable ones. If they pick none, only closes the
   * modal. If all are unreadable, also shows a message. If there are too many, shows a message and starts the camera again.
   */
  private async openGalleryMultiple(): Promise<void> {
    try {
      const picked = await nativePhotos.pickPhotos(this.maxSelection);
      if (!picked.length) return await this.dismiss('cancel');
      if (picked.length > this.maxSelection) {
        this.showToast('warning', 'Max {0} images allowed.', this.maxSelection);
        return await this.initializeCamera();
      }
      const { photos, wasAnyFileRead } = await readPhotos(picked, this.loadingCtrl, translate('Processing...'));
      if (photos.length) return await this.dismiss('confirm', { photos });
      this.showToast(
        'danger',
        wasAnyFileRead ? 'Failed to process images. Please try again.' : 'Failed to read images',
      );
      await this.dismiss(wasAnyFileRead ? 'error' : 'cancel');
    } catch (error) {
      if (!wasCancelled(error)) this.showToast('danger', 'Failed to read images');
      await this.dismiss('cancel');
    }
  }

  /**
   * Shrinks the photo and closes the modal with it. For a photo search, also starts the upload, which then opens the results.
   * If the photo can't be read, shows `errorMessage` and closes the modal without it.
   */
  private async confirmPhoto(photo: string, errorMessage = 'Unable to read image. Please try again.'): Promise<void> {
    const processed = await processImage(photo, this.forImageSearch);
    if (!processed) {
      this.showToast('danger', errorMessage);
      return this.dismiss('error');
    }
    if (!this.forImageSearch) return this.dismiss('confirm', { photo: processed });
    // continues after the modal has closed; the delay lets the indicator of the upload appear first
    void ImageSearchUpload.open(processed, this.loadingCtrl, this.navCtrl, this.toasts);
    await wait(100);
    await this.dismiss('confirm', { photo: processed });
  }

  private async dismiss(role: 'confirm' | 'cancel' | 'error', data?: CameraPreviewResult): Promise<void> {
    await this.modal.dismiss(data, role);
  }

  /** Hides the live picture and stops the camera, also if it is still starting. */
  private async stopPreview(): Promise<void> {
    this.isCameraWanted = false;
    this.setLive(false);
    await cameraPreview.stop();
  }

  /** Shows or hides the live picture. */
  private setLive(live: boolean): void {
    this.isCameraLive = live;
    // makes the app transparent
    document.body.classList.toggle('camera-active', live);
  }

  private showToast(color: 'warning' | 'danger', message: string, limit?: number): void {
    void this.toasts.showColoured(color, message, limit);
  }

  /** Runs the action, unless an earlier one is still running. Only logs errors. */
  private async runExclusively(action: () => Promise<void>): Promise<void> {
    if (this.isBusy) return;
    this.isBusy = true;
    await action().catch((error) => console.warn('The camera could not do it:', error));
    this.isBusy = false;
  }
}
