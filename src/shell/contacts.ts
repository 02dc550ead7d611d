import type { Contact, Contacts } from '../phone/contacts';
import { refuse } from '../phone/refuse';
import { practising } from './practice';

/** Some browsers let the user hand over people of his book, one by one or all. */
interface Picker {
  select(facts: ('name' | 'tel')[], options: { multiple: boolean }): Promise<{ name?: string[]; tel?: string[] }[]>;
}
const { contacts: picker } = navigator as Navigator & { contacts?: Picker };

const families = '李王张刘陈杨赵黄周吴徐孙胡朱高林何郭马罗梁宋郑谢韩唐冯于董萧曾单';
const given = ['建军', '晓明', '海峰', '志强', '国庆', '春生', '丽华', '文斌', '振东', '玉兰', '大勇', '永胜', '秀英'];
const practicePeople = (): Contact[] => [
  { name: '泉城物流 调度室', numbers: ['0531-8888 1234', '138 0531 2277'] },
  { name: 'Tom 吊车', numbers: ['+86 139 5310 0042'] },
  { name: '', numbers: ['151 6900 7788'] },
  { name: '4S店前台', numbers: ['0531 8666 0000'] },
  { name: '老同学 没有号码', numbers: [] },
  ...Array.from({ length: 160 }, (_, at) => ({
    name: families[(at * 7) % families.length]! + given[(at * 5) % given.length],
    numbers: [`1${[38, 39, 50, 86][at % 4]} ${1000 + ((at * 37) % 9000)} ${1000 + ((at * 91) % 9000)}`],
  })),
];

/**
 * A browser without such a picker has made-up contacts, but only while practising: no real customer may get one of
 * their numbers.
 */
export const contacts: Contacts = {
  async read() {
    if (!picker) {
      if (practising) return practicePeople();
      throw refuse('missing', '浏览器不能读取通讯录');
    }
    try {
      const people = await picker.select(['name', 'tel'], { multiple: true });
      return people.map(({ name = [], tel = [] }) => ({ name: name[0] ?? '', numbers: tel }));
    } catch (error) {
      throw refuse('denied', (error as Error).message);
    }
  },
};
