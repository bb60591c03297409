import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { PointTaskComponent } from './point-task.component';

it.each([
  ['reported after 21 seconds', 21, 1],
  ['not reported if the page is left after 20 seconds', 20, 0],
])('reports a browsing task only at the end of its countdown: %s', (_, seconds, times) => {
  vi.useFakeTimers();
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  const fixture = TestBed.createComponent(PointTaskComponent);
  const page: { pointType?: string } = { pointType: '3' };
  fixture.componentRef.setInput('page', page);
  fixture.detectChanges();
  vi.advanceTimersByTime(seconds * 1000);
  page.pointType = undefined;
  vi.advanceTimersByTime(30_000);
  const requests = TestBed.inject(HttpTestingController).match(({ url }) => url.includes('increasedPointTask'));
  expect(requests.map(({ request }) => request.params.get('pointType'))).toEqual(Array(times).fill('3'));
});
