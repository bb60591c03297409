// loaded with the first carousel, and only what a carousel uses of the package
export { Swiper } from 'swiper';
export { Zoom } from 'swiper/modules';
