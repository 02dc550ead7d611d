/** For each edition: where its practice user signs in, with which account, and what he has to tap before. */
const ways = {
  dealer: {
    folder: 'launch_dealer/views',
    login: 'login_dealer',
    main: 'main_page_dealer',
    account: ['用户名', 'dealer01'],
    async before(screen) {
      await screen.getByRole('button', { name: '经销商' }).click();
      for (const choice of ['山东省', '济南市', '济南泉城重卡贸易'])
        await screen.getByText(choice, { exact: true }).click();
    },
    consents: true,
  },
  branch: {
    folder: 'launch_branch/views',
    login: 'login_branch',
    main: 'main_page_branch',
    account: ['二网代码', 'outlet01'],
    before: (_, page) =>
      page
        .frameLocator('iframe[title="launch_dealer/views/login_dealer"]')
        .getByRole('button', { name: '二级网点登录' })
        .click(),
    consents: true,
  },
  maker: {
    folder: 'launch_mfrs/views',
    login: 'login_mfrs',
    main: 'main_page_mfrs_new',
    account: ['用户名', 'maker01'],
  },
};

/** Signs a practice user in and answers with the menu's screen. The app has just been started. */
export async function signIn(page, edition) {
  const { folder, login, main, account, before, consents } = ways[edition];
  const screenOf = (name) => page.frameLocator(`iframe[title="${folder}/${name}"]`);
  const screen = screenOf(login);
  await before?.(screen, page);
  await screen.getByLabel(account[0]).fill(account[1]);
  await screen.getByLabel('密码').fill('practice1');
  if (consents) await screen.getByRole('checkbox').check();
  await screen.getByRole('button', { name: '登录', exact: true }).click();
  await screenOf(main).getByRole('button', { name: '我的' }).waitFor();
  return screenOf(main);
}
