import { type Answers, done, refused } from '../server';
import { dealers, people } from '../world';
import { userRecord } from './dealer';
import { branchMenu, makerMenu } from './menus';

const signIn = (kind: string, login: string, password?: string) => {
  const person = people.find((one) => one.login === login && one.kind === kind);
  if (!person || (password !== undefined && person.password !== password)) return refused('用户名或密码错误！');
  const firms = dealers.map(({ id, code, name }) => ({ vdid: id, vdealercode: code, vdealername: name }));
  return done(
    {
      userinfo: userRecord(person),
      bussinessinfo: firms.slice(0, 1),
      menulist: kind === 'maker' ? makerMenu : branchMenu,
    },
    kind === 'maker' ? firms : null,
  );
};

export default {
  zor: {
    '/SysCommon/UserLogin': ({ vLogin, vPwd }) => signIn('maker', vLogin, vPwd),
    '/SysCommon/BranchUserLogin': ({ vLogin, vPwd }) => signIn('outlet', vLogin, vPwd),
    '/SysCommon/CenterUserLogin': ({ vLogin }) => signIn('centre', vLogin),
  },
} satisfies Answers;
