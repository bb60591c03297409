// A chunk of its own, loaded with the first carousel.
export { Swiper } from 'swiper';
export { Zoom } from 'swiper/modules';
