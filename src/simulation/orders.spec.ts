import { checkCourses } from './check-courses';
import { longCourses, orderCourses } from './courses';

const short = orderCourses(1);
checkCourses(
  'orders',
  [...short, ...orderCourses(2), ...longCourses(1000)],
  (number) => number < short.length || number % 100 === 0,
);
