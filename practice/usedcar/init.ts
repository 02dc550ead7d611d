import { type Answers, done, refused } from '../server';
import { people } from '../world';

export default {
  usedCar: {
    '/SysCommon/GetUsedCarUserInfo': ({ username }) => {
      const person = people.find(({ login }) => login === username);
      if (!person) return refused('没有此用户');
      // The used-car service knows its users by other ids.
      return done({ userinfo: { vdid: person.dealer?.id ?? '1', nuserid: `8${person.id}`, username: person.name } });
    },
  },
} satisfies Answers;
