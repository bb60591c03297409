import { checkCourses } from './check-courses';
import { paymentCourses } from './courses';

checkCourses('payments', paymentCourses(), (number) => number % 17 === 0);
