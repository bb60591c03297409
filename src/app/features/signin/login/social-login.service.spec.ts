import { Capacitor } from '@capacitor/core';
import { settings } from '../../../core/settings';
import { nativeSignIn, SocialSignInIds } from '../../../platform/social-sign-in';
import { SocialLoginService } from './social-login.service';

const [id, userID, name, email] = ['1098', '5530417', 'Nora Berg', 'nora.berg@example.com'];

beforeEach(() => {
  settings.socialSignIn = {} as SocialSignInIds;
  vi.spyOn(console, 'warn').mockReturnValue();
  vi.spyOn(nativeSignIn, 'setUp').mockResolvedValue();
  vi.spyOn(nativeSignIn, 'google').mockResolvedValue({ id, name, email } as never);
  vi.spyOn(nativeSignIn, 'facebook').mockResolvedValue({ userID, name, email } as never);
});
afterEach(() => delete settings.socialSignIn);

it.each([
  ['ios', { displayName: name, email, id }, { userID, name, email }],
  ['android', { displayName: name, email, userName: name }, { userID, authResponse: { userID } }],
])('returns the profiles in the format that the server expects from %s', async (platform, google, facebook) => {
  vi.spyOn(Capacitor, 'getPlatform').mockReturnValue(platform);
  const service = new SocialLoginService();
  expect(await service.loginWithGoogle()).toEqual(google);
  expect(await service.loginWithFacebook()).toEqual(facebook);
  expect(nativeSignIn.setUp).toHaveBeenCalledOnce();

  vi.mocked(nativeSignIn.google).mockResolvedValue(undefined);
  await expect(service.loginWithGoogle()).rejects.toThrow('Google login response is missing profile data');
});

it.each([{}, { userID: '', name: '', email: '' }])('sends no profile without an id: %j', async (profile) => {
  vi.spyOn(Capacitor, 'getPlatform').mockReturnValue('android');
  vi.mocked(nativeSignIn.facebook).mockResolvedValue(profile as never);
  const signIn = new SocialLoginService().loginWithFacebook();
  await expect(signIn).rejects.toThrow('Facebook login response is missing profile data');
});

it('does not repeat a failed initialization', async () => {
  vi.spyOn(Capacitor, 'getPlatform').mockReturnValue('ios');
  vi.mocked(nativeSignIn.setUp).mockRejectedValue(new Error('No such app'));
  const service = new SocialLoginService();
  expect([await service.initialize(), await service.initialize()]).toEqual([false, false]);
  await expect(service.loginWithFacebook()).rejects.toThrow('No such app');
  expect(nativeSignIn.setUp).toHaveBeenCalledOnce();
});
