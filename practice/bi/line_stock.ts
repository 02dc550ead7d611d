import type { LineQuestion } from './lines';
import { boughtStock, factoryStock, inMonth, monthAfter, offices, type Scope, type Stock, stockOf } from './story';

/** For how many months the stock lasts, by what was sold last month. */
function ratio(stock: number, day: string, scope: Scope) {
  const sold = inMonth('AAK', monthAfter(day, -1), scope);
  return sold ? Math.round((stock * 10) / sold) / 10 : 0;
}
/** Two in three conversions are done. */
const converted = ({ refit }: Stock) => Math.round(refit * 0.64);
const isConverted = (line: unknown) => line === 'ZX' || line === 'ZY';

/** The stock of one product line, on its own page. */
export function lineStock({ day, scope }: LineQuestion) {
  const stock = stockOf(day, scope);
  const [factory, bought] = [factoryStock(stock), boughtStock(stock)];
  const figures = (sum: number) => [
    { name: '总库存', value: sum },
    { name: '存销比', value: ratio(sum, day, scope) },
  ];
  const done = converted(stock);
  const late = stock.refit - done;
  return {
    Year_echart: {
      factory_stock: figures(factory),
      echart: [{ name: '正常', value: stock.factory, type: '超期', value2: stock.factoryLate }],
    },
    ...(isConverted(scope.line) && {
      Year_echart_entrust: {
        factory_stock: [
          { name: '已完成', value: done },
          { name: '未完成', value: late },
        ],
        echart: [{ name: '已完成', value: done, type: '未完成', value2: late }],
      },
    }),
    Day_echart: {
      saled_stock: figures(bought),
      echart: [{ value: stock.bought[0], value2: stock.bought[1], value3: stock.bought[2] }],
    },
    Month_echart: {
      count_stock: figures(factory + bought),
      echart: [{ name: '厂家', value: factory, type: '买断', value2: bought }],
    },
  };
}

/** The offices' stock of one product line. */
export const officeStock = (month: string, scope: Scope) =>
  offices
    .filter(({ area }) => !scope.area || scope.area === '全国' || area === scope.area)
    .map(({ id, name }) => {
      const own = { ...scope, office: id };
      const stock = stockOf(month, own);
      const [factory, bought, done] = [factoryStock(stock), boughtStock(stock), converted(stock)];
      return {
        VORGTEXT: name,
        CJKC: factory,
        NOTHERQTY0: stock.factoryLate,
        TOTALKC: factory + bought,
        CJCXB: ratio(factory, month, own),
        NREFQTY: done,
        NREFQTY0: stock.refit - done,
        MDKC: bought,
        MDCXB: ratio(bought, month, own),
        ORDERQTY: '1',
        ORDERCXB: '0',
      };
    });
