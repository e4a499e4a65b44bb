// The camera maker's site: a landing page, a sign-in in two steps, and the live page. An address that begins with
// "one" has a single camera; a password that begins with "wrong" is refused.
import { readOwn } from '../files.ts';
import type { Answer, Service } from '../server.ts';
import { page } from './sites.ts';

const LIVE = 'https://my.wyze.standin.test/live';

const SIGN_IN = page(
  'Sign in',
  `<form>
    <input type="email" name="email" placeholder="Email" required>
    <input type="password" name="password" placeholder="Password" hidden>
    <button>Continue</button>
    <p></p>
  </form>
  <script>
    const form = document.querySelector('form');
    form.onsubmit = (event) => {
      event.preventDefault();
      const { email, password } = form.elements;
      if (password.hidden) {
        password.hidden = false;
        form.querySelector('button').textContent = 'Sign In';
      } else if (!password.value || password.value.startsWith('wrong')) {
        form.querySelector('p').textContent = 'That is not the right password.';
      } else location = '${LIVE}#token=' + encodeURIComponent(email.value);
    };
  </script>`,
);

const FILES: Readonly<Record<string, () => Answer>> = {
  'my.wyze/': () => page('Your cameras', '<p><a href="https://auth.wyze.standin.test/login">Log In</a></p>'),
  'my.wyze/live': () => ({ headers: { 'content-type': 'text/html' }, body: readOwn('pages/cameras.html') }),
  'my.wyze/live.js': () => ({
    headers: { 'content-type': 'text/javascript' },
    body: readOwn('pages/cameras.js'),
  }),
  'auth.wyze/login': () => SIGN_IN,
};

export const cameras: Service = ({ service, path }) => FILES[service + path]?.();
