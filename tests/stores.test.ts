// @vitest-environment happy-dom
// @vitest-environment-options { "settings": { "fetch": { "disableSameOriginPolicy": true } } }
import { expect, test } from 'vitest'
import { inPage } from './inPage'
import { signedInOnServer } from './signedIn'
import type { Id } from '@/pages/service/people'
import type { Addition } from '@/pages/service/storeOnce'

interface Kind<Fields, Row, One> {
  store: Addition<Fields, Row, One> & { read?: (id: Id) => Promise<unknown> }
  /** What a user may type. */
  fields: Fields
  /** What the server says to the same once more, where it takes only one. */
  taken?: string
}
type AnyKind = () => Promise<Kind<object, unknown, object>>
/** Checks the fields against their store. What the record belongs to is found or made first. */
const kind = <Fields extends object, Row, One>(open: () => Promise<Kind<Fields, Row, One>>) =>
  open as unknown as AnyKind

const posts = () => import('@/pages/book/parts/posts/api')
const circlePosts = () => import('@/pages/quanzih5/parts/posts/api')
const budgets = () => import('@/pages/application/projectbudget/api')
const oneBudget = async () => (await (await budgets()).projects('', 0)).rows![0]!
const oneItem = async () => (await (await budgets()).project((await oneBudget()).id)).items[0]!

const plans = () => import('@/pages/application/project/api')
const oneProject = async () => (await (await plans()).projects('苏州新仓', 0)).rows![0]!.id
const oneMilestone = async () => (await (await plans()).nodesBelow(await oneProject()))[0]!.id
const newProject = {
  name: '样品间 A&B#1',
  money: '12.50',
  business: '',
  managers: [
    { id: 3, name: '林小雨' },
    { id: 25, name: '高翔' },
  ],
  beginTime: '2026-03-01',
  endTime: '2026-03-31',
  content: '',
  url: 'a.jpg,b.jpg',
}
const newNode = {
  name: '系统切换',
  money: '',
  num: 'M-5',
  beginTime: '2026-03-01',
  endTime: '2026-03-31',
  progess: '40',
  describe: '下周试运行',
  remark: '',
  url: 'a.jpg',
}

const tasks = () => import('@/pages/application/task/api')
const targets = () => import('@/pages/application/target/api')
const reports = () => import('@/pages/application/work_report/api')
const lin = { id: 3, fullname: '林小雨' }

// Every kind of record that a form makes. A new form joins by an entry.
const kinds: Record<string, AnyKind> = {
  'a planned project': kind(async () => ({ store: (await plans()).projectStore, fields: newProject })),
  'a milestone': kind(async () => ({
    store: (await plans()).nodeStore(false, { projectid: await oneProject(), pid: '' }),
    fields: newNode,
  })),
  'a stage': kind(async () => ({
    store: (await plans()).nodeStore(true, { projectid: await oneProject(), pid: await oneMilestone() }),
    fields: { ...newNode, progess: '' },
  })),
  'a report on the progress of a milestone': kind(async () => ({
    store: (await plans()).imageReportStore(await oneProject()),
    fields: {
      subuserName: '马骏',
      subCreTime: '2026-03-01',
      milestone: { id: await oneMilestone(), name: '方案与报价' },
      describe: '培训教材已印好',
      url: '',
    },
  })),
  'a report on a node': kind(async () => {
    const { nodesBelow, nodeStore, projects, projectStore, reportStore } = await plans()
    await projectStore.add({ ...newProject, name: '门店陈列', managers: [{ id: 1, name: '陈晓岚' }] })
    const projectid = (await projects('门店陈列', 0)).rows![0]!.id
    await nodeStore(false, { projectid, pid: '' }).add(newNode)
    const [node] = await nodesBelow(projectid)
    return { store: reportStore(node!.id), fields: { content: '水电点位已确认', imgUrl: 'a.jpg' } }
  }),
  'a task': kind(async () => ({
    store: (await tasks()).taskStore,
    fields: {
      delbutton: false,
      taskid: '',
      content: '布置展位，周五 17:00 前完成',
      task_userList: [lin],
      seeUserIdL: [],
      seeUserNum: 0,
      imgUrl: ['a.jpg', 'b.jpg'],
      image: [],
      jiezhitime: '',
      priority: '高',
      task: '月考核任务',
      tasktype: 1,
      taskmonth: '2026-03',
      showmonth: true,
      apply: 1 as const,
    },
  })),
  'a plan for a task': kind(async () => {
    const { planStore, sentTasks } = await tasks()
    return { store: planStore((await sentTasks())![0]!.id), fields: { content: '上午先搭架子' } }
  }),
  'a target': kind(async () => ({
    store: (await targets()).targetStore,
    fields: {
      delbutton: false,
      targetid: '',
      projectname: '展厅改造',
      content: '先出图纸，再报预算',
      period: { task: '季度目标', tasktype: 1 as const, taskmonth: '2026年第三季度' },
      targetpeople: '林小雨',
      targetpeopleid: 3,
      seeUserIdL: [lin],
      seeUserNum: 1,
      imgUrl: [],
      priority: '中',
      prioritytype: 1,
    },
  })),
  'a plan for a target': kind(async () => {
    const { planStore, publishedTargets } = await targets()
    const [target] = (await publishedTargets(0)).rows!
    return { store: planStore(target!.id), fields: { title: '量尺寸', content: '', imgUrl: 'a.jpg', flag: 0 } }
  }),
  'a work report': kind(async () => ({
    store: (await reports()).reportStore(1),
    fields: { content: '本周走访三家客户', dailTime: '2026-03-06', imgContent: '' },
  })),
  'a comment on a report': kind(async () => {
    const { commentStore, reports: all } = await reports()
    return { store: commentStore((await all(0)).rows![0]!.id), fields: { content: '辛苦了' } }
  }),
  'a meeting': kind(async () => ({
    store: (await import('@/pages/application/meeting/api')).meetingStore(),
    fields: {
      title: '周会',
      addr: '',
      content: '进度与排期',
      beginTime: '2026-3-6 09:30',
      endTime: '',
      hosts: [{ id: 3, name: '林小雨' }],
      reportors: [],
      joinUsers: [
        { id: 2, name: '周明远' },
        { id: 25, name: '高翔' },
      ],
      writers: [],
      imgUrl: 'a.jpg',
      otherUrl: [{ fileName: '排期.xlsx', fileUrl: 'https://bucket.example/applytypeUrl/1700000000000排期.xlsx' }],
    },
  })),
  'a budget project': kind(async () => ({
    store: (await budgets()).projectStore,
    fields: {
      projectName: '门店装修，二期',
      managers: [{ id: 3, name: '林小雨' }],
      creTime: '2026-03-01',
      content: '',
      imgUrl: 'a.jpg,b.jpg',
    },
  })),
  'an item of a budget': kind(async () => ({
    store: (await budgets()).itemStore((await oneBudget()).id, ''),
    fields: {
      projectBudgetName: '水电',
      projectBudgetAddr: '项',
      projectBudgetNum: '3',
      projectBudgetPrice: '1200.50',
      projectBudgetAll: '',
      projectBudgetRemark: '含材料',
    },
  })),
  'a settlement': kind(async () => ({
    store: (await budgets()).settlementStore((await oneItem()).id),
    fields: { projectName: '首付款', proectMoney: '3.50', payMoney: '3', noPayMoney: '0.5' },
  })),
  'an invoice': kind(async () => {
    const { invoiceStore, settlements } = await budgets()
    const [settlement] = (await settlements((await oneItem()).id)).rows
    return { store: invoiceStore(settlement!.id, 0), fields: { money: '0.5', creTime: '2026-03-01' } }
  }),
  'an attendance plan': kind(async () => {
    const { fetchPlans, planStore } = await import('@/pages/application/attence/api')
    const plan = await planStore.read((await fetchPlans())[0]!.id)
    return { store: planStore, fields: { ...plan!, name: '展会', meter: '300' } }
  }),
  'a notice': kind(async () => ({
    store: (await import('@/pages/application/notice/api')).noticeStore(),
    fields: { title: '放假通知', content: '国庆放假七天，值班表见附件', imgUrl: 'a.jpg' },
  })),
  'a notice to sign': kind(async () => {
    const people = { members: [{ id: 2, name: '林小雨' }], keepers: [{ id: 3, name: '陈晓岚' }] }
    return {
      store: (await import('@/pages/application/notice/api')).signedNoticeStore,
      fields: { ...people, title: '消防演练', content: '请签收', imgUrl: '' },
    }
  }),
  'what is said to a notice': kind(async () => {
    const { commentStore, receivedNotices } = await import('@/pages/application/notice/api')
    return { store: commentStore((await receivedNotices(0)).rows![0]!.id), fields: { content: '收到' } }
  }),
  'a mail': kind(async () => ({
    store: (await import('@/pages/application/mailbox/api')).mailStore,
    fields: {
      to: [{ id: 3, name: '陈晓岚' }],
      copies: [],
      title: '报价单',
      content: '<p>请查收</p>',
      imgUrl: '',
      fileUrl: [{ fileName: '报价,第二版.pdf', fileUrl: 'https://bucket.example/a.pdf' }],
    },
  })),
  'a job ad': kind(async () => {
    const { emptyJobAd } = await import('@/pages/application/recruit/parts/fields')
    const fields = { name: '外贸业务员', money: '8000-12000', companyName: '远山贸易', userName: '林小雨' }
    return {
      store: (await import('@/pages/application/recruit/api')).jobAdStore(),
      fields: { ...emptyJobAd, ...fields, positongWelfare: '年终奖,周双休' },
    }
  }),
  'a resume': kind(async () => {
    const { emptyResume } = await import('@/pages/application/recruit/parts/fields')
    return {
      store: (await import('@/pages/application/recruit/api')).resumeStore(),
      fields: { ...emptyResume, name: '江海', addr: '杭州市', hopeSalary: '面议' },
    }
  }),
  'a position': kind(async () => ({
    store: (await import('@/pages/application/post/api')).positionStore,
    fields: {
      responseName: '关务专员',
      responsibileNum: '9',
      pid: '',
      responseDescribe: '报关与退税',
      postDescribe: '熟悉海关流程',
    },
    taken: '该岗位名称已存在',
  })),
  'a member of the virtual team': kind(async () => {
    const { groups, memberStore } = await import('@/pages/application/virtual_team/api')
    const { id: groupingid, name: grouping } = (await groups(0)).rows![0]!
    const form = { nameCount: '江海', image: '', imgUrl: ['/a.jpg'], phoneCount: '13900001001', groupId: '' }
    return { store: memberStore, fields: { ...form, grouping, groupingid, postCount: '方圆', RemarkCount: '' } }
  }),
  'a paid tax': kind(async () => {
    const { companies, kinds, paymentStore } = await import('@/pages/application/taxes/api')
    const [taxComid, taxKind] = [(await companies())[0]!.id, (await kinds())[0]!.id]
    const sums = { taxMoney: '-1000.50', sumMoney: '', compensation: '0', otherMoney: '' }
    return {
      store: paymentStore,
      fields: { ...sums, taxTime: '2026-03-01', taxComid, taxKind, taxImg: '', remarks: '退税，第一季度' },
    }
  }),
  'an application': kind(async () => {
    const { applicationStore, templateClasses, templateRows, templateSteps } =
      await import('@/pages/application/approve/api')
    const { emptyForm, fromTemplate } = await import('@/pages/application/approve/parts/forms')
    const approvalId = (await templateClasses('请假申请'))[0]!.ApprovalList[0]!.id
    const [step] = await templateSteps(approvalId)
    return {
      store: applicationStore,
      fields: {
        ...emptyForm(3),
        ...fromTemplate((await templateRows(approvalId))!),
        approvalId,
        apprivalStepId: step!.id,
        content: '体检 ',
        type: 2,
        typenNme: '病假',
        dateCount: '0.5',
        imgUrl: ['a.jpg', 'b.jpg'],
        submitId: 2,
        userIdCondition: '',
      },
    }
  }),
  'a step of an approval flow': kind(async () => {
    const { allTemplates, stepStore } = await import('@/pages/application/approve/parts/templates/api')
    const [group] = await allTemplates()
    return {
      store: stepStore(group!.ApprovalList[0]!.id),
      fields: { name: ' 复核', approver: { id: 3, name: '林小雨' }, place: '' as const },
    }
  }),
  'a model of applications': kind(async () => {
    const { modelStore } = await import('@/pages/application/approve/parts/templates/api')
    const fields = ['轿车', '货车'].map((name, index) => ({
      fileName: `车型${index}`,
      fileUrl: '' as const,
      filetype: 5,
      filetypename: '单选项',
      chooseList: [{ name }],
      filecode: 1 as const,
    }))
    return { store: modelStore, fields: { modelName: '用车', imageurl: '/static/img/muban/1.png', code: 4, fields } }
  }),
  'the balances of a day': kind(async () => {
    const { accounts, balanceStore } = await import('@/pages/finance/capitaldaily/api')
    const rows = (await accounts()).slice(0, 1).map((account) => ({ ...account, money: '-0.50' }))
    return {
      store: { ...balanceStore, read: undefined },
      fields: { time: '2026-03-01', rows },
      taken: '该日余额日报已经添加，请不要重复提交',
    }
  }),
  'an expenditure of a day': kind(async () => ({
    store: (await import('@/pages/finance/capitaldaily/parts/addItems')).itemStore(1),
    fields: { time: '2026-03-01', items: [{ name: '水费,电费', money: '300.50' }] },
  })),
  'what a project owes and is owed': kind(async () => {
    const { receivables, receivable, receivableStore } = await import('@/pages/finance/CollectionPay/api')
    const { newReceivable } = await import('@/pages/finance/CollectionPay/parts/lines')
    const { projectId, projectName, suppliers } = await receivable((await receivables(0, '')).rows![0]!.id)
    return { store: receivableStore, fields: { ...newReceivable(), projectId, projectName, suppliers } }
  }),
  "a post of the friends' circle": kind(async () => ({
    store: (await posts()).postStore,
    fields: { content: '年会，谁来？', imgUrl: [], addr: '市南区' },
  })),
  'a comment on a post': kind(async () => {
    const { colleaguesPosts, commentStore } = await posts()
    return { store: commentStore((await colleaguesPosts(0)).rows![0]!), fields: { content: '好' } }
  }),
  'a comment on a course': kind(async () => {
    const { commentStore, courses } = await import('@/pages/book/parts/courses/api')
    const [course] = (await courses(0, { condiiton: '', flag: '', tasteClassId: '' })).rows!
    return { store: commentStore(course!.id), fields: { content: '受益匪浅' } }
  }),
  'a comment on an article': kind(async () => {
    const { articles, commentStore } = await import('@/pages/public/api')
    const [article] = (await articles(0, 2)).rows!
    return { store: commentStore(article!.id), fields: { content: '学到了' } }
  }),
  'a loan contact': kind(async () => {
    const { contactStore, institutions } = await import('@/pages/finance/myfinance/api')
    const { id, name } = (await institutions())![0]!
    const company = { id, name }
    return {
      store: contactStore({ addr: '青岛市' } as never),
      fields: { name: '乔安', sex: 1, flag: 0, addr: '青岛市', company, phone: '13900000000', post: '', avatar: '' },
    }
  }),
  'a wealth product': kind(async () => ({
    store: (await import('@/pages/finance/myfinance/api')).productStore,
    fields: {
      name: '稳稳,二号',
      kind: '货币基金',
      assessName: '',
      assessFrank: '2.50',
      assessWeek: '一年',
      userName: '乔安',
      phone: '13900000000',
      position: '基金经理',
      introduce: '',
      content: '',
      avatar: 'a.jpg',
    },
  })),
  'a post in a circle': kind(async () => {
    const { categories, postStore } = await circlePosts()
    const [category] = (await categories(1))!
    return {
      store: postStore(1, 1),
      fields: {
        title: '周末徒步',
        classN: category!.id,
        addr: '山东省青岛市',
        newAddr: '崂山',
        description: '带水',
        content: '<p>八点出发</p>',
        imgUrl: 'a.jpg,b.jpg',
        moneyName: 'AA制',
        phone: '13800000001',
        startTime: '2027-03-06',
        endTime: '2027-03-05',
        count: '12',
      },
    }
  }),
  'a category of such posts': kind(async () => ({
    store: (await circlePosts()).categoryStore(2),
    fields: { name: '招聘' },
  })),
  'a comment in a circle': kind(async () => {
    const { commentStore, posts } = await circlePosts()
    return { store: commentStore((await posts(1, 1, '', ''))![0]!.id), fields: { content: '算我一个' } }
  }),
  'an enterprise': kind(async () => ({
    store: (await import('@/pages/quanzih5/api')).enterpriseStore,
    fields: {
      busName: '青禾设计',
      trade: '设计',
      phone: '',
      addr: '山东省青岛市',
      addrDetial: '',
      business: '包装',
      describer: '',
      avatar: [],
    },
  })),
  'a circle': kind(async () => ({
    store: (await posts()).circleStore,
    fields: { name: '青岛校友', img: 'logo.png', quanBanner: ['a.jpg'], addr: '青岛', trade: '' },
  })),
  'a contract': kind(async () => ({
    store: (await import('@/pages/application/contract/api')).contractStore(1),
    fields: {
      projectId: '',
      projectname: '',
      Contractnumber: 'XS-7',
      Contractname: '托盘,二期',
      Contractleader: '高翔',
      Contractmoney: '3.50',
      Contractjia: '南风物流',
      ContractjiaUser: '',
      Contractyi: '远山贸易有限公司',
      ContractyiUser: '',
      gourutime: '2026-03-01',
      importRule: '',
      remark: '',
      imgUrl: ['a.jpg', 'b.jpg'],
    },
  })),
  'a supplier': kind(async () => ({
    store: (await import('@/pages/application/sup/api')).supplierStore,
    fields: {
      name: '宁波海曙塑托厂',
      description: '',
      url: '',
      street: '海曙区 1 号,2 楼',
      place: '浙江省,宁波市',
      supplierClass: { id: '', name: '' },
      contact: '俞建国',
      post: '',
      tel1: '13900000000',
      tel2: '',
      commodities: [],
      licences: ['a.jpg'],
      pictures: [],
    },
  })),
  'a commodity': kind(async () => {
    const { categories, commodityStore, suppliers } = await import('@/pages/application/sup/api')
    const { id, name } = (await categories())[0]!.below![0]!.below![0]!
    const [supplier] = (await suppliers(0, '')).rows!
    return {
      store: commodityStore,
      fields: {
        name: '川字托盘',
        type: '',
        category: { id, name },
        suppliers: [{ id: supplier!.id, name: supplier!.name }],
        remarks: '',
      },
    }
  }),
  'a customer': kind(async () => {
    const { customerStore, models, newCustomer } = await import('@/pages/application/crm/customer/api')
    const [model] = await models()
    const { sections } = await import('@/pages/application/crm/customer/parts/customerForm')
    const { modelList } = await newCustomer(model!.id)
    return {
      store: customerStore(''),
      fields: {
        modelList: modelList.map((field) =>
          Number(field.num) === 3
            ? { ...field, count: '成交客户', contList: [{ id: 1, name: '成交客户' }] }
            : { ...field, count: Number(field.num) < 5 ? 'A,B 贸易行' : '' },
        ),
        imgUrl: '',
        customerelationUserName: '商会 吴会长',
        modelid: model!.id,
        buttonid: '',
        deptid: '',
        genjinList: [{ id: 3, name: '林小雨' }],
        moreList: sections((place) => place === 1),
        companyList: [],
        changeCustomer: '',
        customdetailid: '',
        guanlianpeopelList: [],
        peopleflag: '' as const,
        check_user_list: [],
      },
    }
  }),
  "a customer's company": kind(async () => ({
    store: (await import('@/pages/application/crm/customer/api')).companyStore,
    fields: { name: '小满商行', position: '', num: '1~49 人' },
  })),
  'a model of customers': kind(async () => ({
    store: (await import('@/pages/application/crm/customer/api')).modelStore,
    fields: {
      modelname: '展会客户',
      kehuxinxiList: [
        { num: '6', name: '摊位', type: 1, mustwrite: true, chooseList: [] },
        { num: '7', name: '到访日', type: 4, mustwrite: false, chooseList: [{ name: '首日' }] },
      ],
      moreList: (await import('@/pages/application/crm/customer/parts/customerForm')).sections((place) => place > 0),
    },
  })),
  'what came of the contact with a customer': kind(async () => {
    const { customers, recordStore } = await import('@/pages/application/crm/customer/api')
    return { store: recordStore((await customers(0, '', '')).rows![0]!.id), fields: { content: '报价 A&B #2' } }
  }),
  'a project of customer relations': kind(async () => ({
    store: (await import('@/pages/application/crm/client/api')).projectStore,
    fields: {
      namecontent: '样板间 & #2',
      explaincontent: '',
      managerdecision: '高翔',
      technologydecision: '',
      businessdecision: '',
      updateclient: '',
      clientId: '',
      customers: [],
      followers: [{ id: 3, name: '林小雨', avatar: '', state: '跟进中', date: '2026-03-01' }],
    },
  })),
  'an article in stock': kind(async () => ({
    store: (await import('@/pages/application/stock/api')).commodityStore,
    fields: {
      projectNumber: '',
      projectName: '川字托盘',
      projectSpec: '',
      projectModel: '',
      projectBrand: '',
      projectParameter: '只',
      projectAddr: '',
      projectPrice: '约3万',
      stockId: '',
    },
  })),
  'goods that come in': kind(async () => {
    const { documentStore, offered, warehouses } = await import('@/pages/application/stock/api')
    const [[warehouse], { rows }] = [await warehouses(), await offered(0, 0, '', '')]
    const [one, other] = rows!
    return {
      store: documentStore(0),
      fields: {
        cangkuname: warehouse!.name,
        cangkuid: warehouse!.id,
        gourutime: '2026-03-01',
        rukupeople: '林小雨',
        rukupeopleid: 3,
        jieshoupeople: '林小雨',
        jieshoupeopleid: 3,
        rukucommodityname: `${one!.projectName},${other!.projectName}`,
        rukucommodityid: `${one!.id},${other!.id}`,
        rukucommoditynum: '10,2',
        rukucommodityprice: '3.50,0.1250',
        // Ticked, but never confirmed.
        rukucommodityList: [
          { ...one!, name: '', stockName: '', numberValue: 0, rukuprice: '', checked: true as const },
        ],
        rukuexplain: '',
        imgUrl: ['a.jpg'],
      },
    }
  }),
  'a fixed asset': kind(async () => ({
    store: (await import('@/pages/application/assets/api')).assetStore,
    fields: {
      assetsNum: '',
      assetsClass: '叉车',
      assetsModel: '',
      assertsName: '堆高车,二手',
      assertsMeter: '台',
      assertsMger: '',
      assertsBuyTime: '2026-03-01',
      assertInTime: '2026-03-01',
      assertMoney: '约3万',
      assertAddr: '',
      assertUseTime: '',
      assertPointWay: '',
      assertPhoto: 'a.jpg,b.jpg',
      assertRemark: '',
      assertState: '',
    },
  })),
  'a vehicle': kind(async () => ({
    store: (await import('@/pages/application/car/api')).vehicleStore,
    fields: {
      carName: '厢式货车',
      carNumber: '苏E·77777',
      carState: 0,
      user: { id: 3, name: '林小雨' },
      carEndAddr: '',
      carimgUrl: 'a.jpg',
    },
  })),
  'a cost of a vehicle': kind(async () => {
    const { costStore, fetchVehicles } = await import('@/pages/application/car/api')
    const vehicle = (await fetchVehicles(0)).rows![0]!.id
    return { store: costStore(vehicle), fields: { time: '2026-03-01', content: '加油', money: '300.50' } }
  }),
}

type Removal = readonly [remove: () => Promise<unknown>, left: () => Promise<unknown>]
type FindRemoval = (row: { id: Id }, fields: object) => Promise<Removal>
const removal =
  <Api>(area: () => Promise<Api>, of: (api: Api, row: { id: Id }, fields: never) => Removal | Promise<Removal>) =>
  async (row: { id: Id }, fields: object) =>
    of(await area(), row, fields as never)

const clients = () => import('@/pages/application/crm/client/api')
const customers = () => import('@/pages/application/crm/customer/api')
const supply = () => import('@/pages/application/sup/api')
const wealth = () => import('@/pages/finance/myfinance/api')
const vehicles = () => import('@/pages/application/car/api')
const recruiting = () => import('@/pages/application/recruit/api')

// Those that pages delete: how, and where they look for it when the answer to that got lost.
const removals: Record<string, FindRemoval> = {
  'a planned project': removal(plans, (api, { id }, fields) => [
    () => api.removeProject(id, fields),
    () => api.project(id),
  ]),
  'a milestone': removal(plans, (api, { id }, fields) => [
    () => api.removeNode({ id } as never, fields),
    () => api.node(id),
  ]),
  'a report on the progress of a milestone': removal(plans, async (api, { id }, fields) => {
    const project = await oneProject()
    return [() => api.removeImageReport(project, id, fields), () => api.imageReport(project, id)]
  }),
  'a task': removal(tasks, (api, { id }) => [() => api.removeTask(id), () => api.task(id)]),
  'a target': removal(targets, (api, { id }, fields) => [() => api.removeTarget(id, fields), () => api.target(id)]),
  'a plan for a target': removal(targets, async (api, row) => {
    const target = (await api.publishedTargets(0)).rows![0]!.id
    return [() => api.removePlan(target, row as never), () => api.planStore(target).read(row.id)]
  }),
  'a work report': removal(reports, (api, { id }) => [() => api.removeReport(id), () => api.report(id)]),
  'a meeting': removal(
    () => import('@/pages/application/meeting/api'),
    (api, { id }, fields) => [() => api.removeDraft(id, fields), () => api.ownMeeting(id)],
  ),
  'a budget project': removal(budgets, (api, { id }, fields) => [
    () => api.removeProject(id, fields),
    () => api.project(id),
  ]),
  'an item of a budget': removal(budgets, async (api, { id }) => {
    const budget = (await oneBudget()).id
    return [() => api.removeItem(id), async () => (await api.project(budget)).items.find((item) => item.id === id)]
  }),
  'a settlement': removal(budgets, async (api, { id }) => {
    const { read } = api.settlementStore((await oneItem()).id)
    return [() => api.removeSettlement(id), () => read(id)]
  }),
  'an invoice': removal(budgets, async (api, row) => {
    const [settlement] = (await api.settlements((await oneItem()).id)).rows
    return [() => api.removeInvoice(row as never), () => api.invoice(settlement!.id, 0, row.id)]
  }),
  'a job ad': removal(recruiting, (api, row) => [
    () => api.removeJobAd(row as never),
    () => api.listedAd(row as never),
  ]),
  'a resume': removal(recruiting, (api, row) => [
    () => api.removeResume(row as never),
    () => api.listedResume(row as never),
  ]),
  'a member of the virtual team': removal(
    () => import('@/pages/application/virtual_team/api'),
    (api, { id }, fields) => [() => api.removeMember(id, fields), () => api.member(id)],
  ),
  'a paid tax': removal(
    () => import('@/pages/application/taxes/api'),
    (api, { id }, fields) => [() => api.removePayment(id, fields), () => api.payment(id)],
  ),
  'what a project owes and is owed': removal(
    () => import('@/pages/finance/CollectionPay/api'),
    (api, { id }, fields) => [() => api.removeReceivable(id, fields), () => api.receivable(id)],
  ),
  "a post of the friends' circle": removal(posts, (api, row) => [
    () => api.removePost(row.id),
    () => api.post(row as never),
  ]),
  'a loan contact': removal(wealth, (api, row, fields) => [
    () => api.removeContact(row.id, fields),
    () => api.contact(row as never),
  ]),
  'a wealth product': removal(wealth, (api, { id }, fields) => [
    () => api.removeProduct(id, fields),
    () => api.product(id),
  ]),
  'a circle': removal(
    () => import('@/pages/quanzih5/api'),
    (api, { id }) => [() => api.removeCircle(id), () => api.circle(id)],
  ),
  'a contract': removal(
    () => import('@/pages/application/contract/api'),
    (api, { id }, fields) => [() => api.removeContract(id, 1, fields), () => api.contract(id)],
  ),
  'a supplier': removal(supply, (api, { id }) => [() => api.removeSupplier(id, ''), () => api.supplier(id)]),
  'a commodity': removal(supply, (api, { id }) => [() => api.removeCommodity(id, ''), () => api.commodity(id)]),
  'what came of the contact with a customer': removal(customers, async (api, row) => {
    const customer = (await api.customers(0, '', '')).rows![0]!.id
    return [() => api.removeRecord(customer, row as never), () => api.recordStore(customer).read(row.id)]
  }),
  'a project of customer relations': removal(clients, (api, { id }) => [
    () => api.removeProject(id),
    () => api.project(id),
  ]),
  'an article in stock': removal(
    () => import('@/pages/application/stock/api'),
    (api, { id }, fields) => [() => api.removeCommodity(id, fields), () => api.commodity(id)],
  ),
  'a fixed asset': removal(
    () => import('@/pages/application/assets/api'),
    (api, { id }, fields) => [() => api.removeAsset(id, fields), () => api.asset(id)],
  ),
  'a vehicle': removal(vehicles, (api, { id }, fields) => [
    () => api.removeVehicle(id, fields),
    () => api.fetchVehicle(id),
  ]),
  'a cost of a vehicle': removal(vehicles, async (api, row) => {
    const vehicle = (await api.fetchVehicles(0)).rows![0]!.id
    return [() => api.removeCost(row as never, vehicle), () => api.costStore(vehicle).read(row.id)]
  }),
}

signedInOnServer()

test.each(Object.entries(kinds))('%s is found again when its answer got lost, and only then', async (name, open) => {
  const { agrees, byIdentity } = await import('@/pages/service/changes')
  const { Refusal } = await import('@/pages/service/request')
  const { useStoreOnce } = await import('@/pages/service/storeOnce')
  const { store, fields, taken } = await open()
  const fates: ('lost' | 'unheard')[] = []
  const flaky = async (sent: object) => {
    const fate = fates.shift()
    if (fate !== 'lost') await store.add(sent)
    if (fate) throw new Refusal('网络错误', 0)
  }
  const { result: add, page } = inPage(() => useStoreOnce({ ...store, add: flaky }))
  const listed = async () => {
    const rows = store.listed !== 'unseen' && (await store.listed.rows(fields))
    return byIdentity(((rows && 'rows' in rows ? rows.rows : rows) || []) as { id: Id }[])
  }
  const before = await listed()
  /** What stands there now; a full page ends earlier. */
  const added = async () => [...(await listed())].flatMap(([key, row]) => (before.has(key) ? [] : row))

  fates.push('unheard')
  await add(fields)
  const [first, ...others] = await added()
  expect(first).toBeDefined()
  expect(others).toHaveLength(0)
  // What a form is filled with says what was sent.
  if (store.read) expect(agrees(fields, await store.read(first!.id))).toBe(true)

  // The same once more never arrives, and the first doesn't pass for it.
  fates.push('lost')
  await expect(add(fields)).rejects.toThrow('网络错误')
  if (taken) return expect(add(fields)).rejects.toThrow(taken)
  await add(fields)
  expect(await added()).toHaveLength(2)
  expect(page.state.questions).toHaveLength(0)

  const findRemoval = removals[name]
  if (!findRemoval) return
  const { useRemoval } = await import('@/pages/service/removal')
  const [remove, left] = await findRemoval((await added())[0]!, fields)
  const removeFlaky = async () => {
    const fate = fates.shift()
    if (fate !== 'lost') await remove()
    throw new Refusal('网络错误', 0)
  }
  let gone = false
  const options = { left, question: '', after: () => (gone = true) }
  const { result: tap } = inPage(() => useRemoval(removeFlaky, options))
  fates.push('lost', 'unheard')
  await tap()
  expect(gone).toBe(false)
  await tap()
  expect(gone).toBe(true)
})

test('goods are not booked twice where a server lists the newest on its last page', async () => {
  const { Refusal } = await import('@/pages/service/request')
  const { useStoreOnce } = await import('@/pages/service/storeOnce')
  const { store, fields } = await kinds['goods that come in']!()
  let booked = 0
  const unheard = async () => {
    booked++
    throw new Refusal('网络错误', 0)
  }
  const rows = async () => ({ rows: [{ id: 1 }, { id: 2 }], pages: 2 })
  const listed = { rows, shows: () => ({}) }
  const { result: add, page } = inPage(() => useStoreOnce({ ...store, add: unheard, listed }))
  await expect(add(fields)).rejects.toThrow('网络错误')
  const again = add(fields).catch(String)
  await expect.poll(() => page.state.questions[0]?.message).toContain('可能已保存')
  page.state.questions[0]!.resolve(-1)
  await again
  expect(booked).toBe(1)
})
