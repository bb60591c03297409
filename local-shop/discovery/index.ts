/** What customers can make: projects and videos, made from the shop's goods, and what each customer has saved of them. */
export { LikedItems } from './liked-items';
export { discoveryFiles } from './player';
export { projectCard, projectDetail, projectLikes, projects, savedProject } from './projects';
export { savedVideo, videoDetail, videoLikes, videoLists } from './videos';
