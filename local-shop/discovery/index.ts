/** Projects and videos made with the shop's products, and each customer's likes. */
export { LikedItems } from './liked-items';
export { discoveryFiles } from './player';
export { projectCard, projectDetail, projectLikes, projects, savedProject } from './projects';
export { savedVideo, videoDetail, videoLikes, videoLists } from './videos';
