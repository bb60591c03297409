// A chunk of its own, loaded with the first carousel. Exports only the used parts of the package.
export { Swiper } from 'swiper';
export { Zoom } from 'swiper/modules';
