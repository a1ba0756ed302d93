/*
 * Two nested tables to choose from, one for quality and one for safety, and a lookup that turns
 * the safety entries of one sub-item into the objects that the app reads. The keys are themselves
 * the labels, so renaming one changes what a caller must ask for. Both tables have a branch with
 * nothing in it, 机电安装 and 动火作业, so readers have to cope with empty ones.
 */
import type { LibraryHazard } from '@/utils/api/inspections'

/** What a quality inspection can be about: indicator nature, discipline, assessment items. */
export const indicators: Record<string, Record<string, readonly string[]>> = {
  行为指标: {
    质量管理: ['技术交底已签字', '样板先行并经确认', '三检记录齐全', '整改有复查记录'],
    材料管理: ['进场材料有合格证', '见证取样按批次送检', '材料分类堆放并挂牌'],
    资料管理: ['施工日志当天填写', '隐蔽验收资料同步'],
  },
  实体指标: {
    钢筋工程: ['钢筋间距符合图纸', '保护层垫块到位', '搭接长度满足要求', '箍筋弯钩角度正确'],
    模板工程: ['模板接缝严密', '立杆间距符合方案', '预留洞口位置准确'],
    混凝土工程: ['表面无蜂窝麻面', '截面尺寸偏差在允许范围', '养护及时'],
    砌体工程: ['灰缝饱满度不小于80%', '拉结筋按要求设置'],
    机电安装: [],
  },
}

/**
 * Read by position, here and where the sample inspections are made, so the order of the three must
 * stay.
 */
type Hazard = [hiddenTrouble: string, level: '一般' | '重大', standard: string]

/** The hazards that a safety inspection picks from: section, subsection, sub-item. */
export const library: Record<string, Record<string, Record<string, readonly Hazard[]>>> = {
  高处作业: {
    临边防护: {
      防护栏杆: [
        ['楼层临边未设置防护栏杆', '重大', '临边作业应在临空一侧设置防护栏杆，高度不低于1.2米。'],
        ['防护栏杆缺少挡脚板', '一般', '防护栏杆底部应设置高度不低于180毫米的挡脚板。'],
      ],
      安全网: [['安全平网破损未更换', '一般', '安全网应完好，破损处须立即更换。']],
    },
    洞口防护: {
      楼板洞口: [
        ['楼板洞口未加盖板', '重大', '短边大于500毫米的洞口应设防护栏杆并以平网封闭。'],
        ['洞口盖板未固定', '一般', '洞口盖板应能防止移位，并有明显标志。'],
      ],
      电梯井口: [['电梯井口防护门缺失', '重大', '电梯井口应设置高度不低于1.5米的防护门。']],
    },
  },
  施工用电: {
    配电箱: {
      箱体与接线: [
        ['配电箱未上锁', '一般', '配电箱应有门、有锁，并有防雨措施。'],
        ['一闸多机', '重大', '每台用电设备必须有各自专用的开关箱。'],
      ],
      漏电保护: [['漏电保护器失灵', '重大', '漏电保护器每月至少试验一次，失灵的须立即更换。']],
    },
    线路: {
      电缆敷设: [['电缆拖地浸水', '一般', '电缆应埋地或架空敷设，严禁沿地面明设。']],
    },
  },
  脚手架: {
    落地式脚手架: {
      架体: [
        ['连墙件被拆除', '重大', '连墙件应随架体同步搭设，严禁提前拆除。'],
        ['剪刀撑未连续设置', '一般', '剪刀撑应由底至顶连续设置。'],
      ],
      脚手板: [['脚手板有探头板', '一般', '脚手板应铺满、铺稳，不得有探头板。']],
    },
  },
  消防: { 动火作业: {} },
}

/**
 * A label that is unknown at one of the three levels ends in an empty list, not an error.
 */
export const hazardsOf = (section: string, subsection: string, subitem: string): LibraryHazard[] =>
  (library[section]?.[subsection]?.[subitem] ?? []).map(([hiddenTrouble, hiddenTroubleLevel, standard]) => ({
    hiddenTrouble,
    hiddenTroubleLevel,
    standard,
  }))
