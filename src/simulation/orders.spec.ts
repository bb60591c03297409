import { checkCourses } from './check-courses';
import { interruptedSearch, longCourses, orderCourses } from './courses';

const short = orderCourses(1);
checkCourses(
  'orders',
  [interruptedSearch, ...short, ...orderCourses(2), ...longCourses(1000)],
  (number) => number < short.length || number % 100 === 0,
);
