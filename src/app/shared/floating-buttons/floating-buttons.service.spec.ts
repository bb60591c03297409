import { FloatingButtonsService } from './floating-buttons.service';

const service = () => new FloatingButtonsService();

it('uses the settings of the top page, and those of the page below after the top one is closed', () => {
  const buttons = service();
  const shown: boolean[] = [];
  buttons.backTopShow$.subscribe((show) => shown.push(show));
  const scrolled: string[] = [];

  const [listShow, listScroll] = [
    buttons.setBackTopShowWithToken(false),
    buttons.setBackToTopCallback(() => scrolled.push('list')),
  ];
  buttons.setBackTopShow(true);
  const [productShow, productScroll] = [
    buttons.setBackTopShowWithToken(false),
    buttons.setBackToTopCallback(() => scrolled.push('product')),
  ];
  buttons.executeBackToTop();
  buttons.clearBackTopShow(productShow);
  buttons.clearBackToTopCallback(productScroll);
  buttons.executeBackToTop();
  buttons.clearBackTopShow(listShow);
  buttons.clearBackToTopCallback(listScroll);
  buttons.executeBackToTop();

  expect(shown).toEqual([false, false, true, false, true, false]);
  expect(scrolled).toEqual(['product', 'list']);
});

it('keeps the settings of the top page when a page below it is closed first', () => {
  const buttons = service();
  const below = buttons.setShowHelpWithToken(true);
  const top = buttons.setShowHelpWithToken(false);
  buttons.clearShowHelp(below);
  expect(buttons.getShowHelp()).toBe(false);
  buttons.clearShowHelp(top);
  expect(buttons.getShowHelp()).toBe(true);
  expect(buttons.setShowHelpWithToken(false)).toBe(3);
  buttons.clearShowHelp();
  expect(buttons.getShowHelp()).toBe(true);
});
