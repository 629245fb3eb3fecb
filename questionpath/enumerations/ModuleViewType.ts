/** The keys of the parameters that a next view is opened with. */
export enum ModuleViewPropertyType {
  NewMessageSubject = 1,
  NewMessageBody = 2,
  NewMessageOnSendGotoView = 3,
  NewMessageOnCancelGotoView = 4,
}

/** The view that opens when a question path is done. A page carries the number of its module times 100. */
export enum ModuleViewType {
  Default = 0,
  WidgetOverview = 2,
  InstructionSetModule = 3,
  MessagingModule = 4,
  PlanningModule = 5,
  ServiceTimesModule = 6,
  EcoCoachModule = 7,
  NavigationModule = 8,
  ControlPanelModule = 9,
  SecurityModuleActiveAntiStart = 10,
  SecurityModuleDeactivateAntiStart = 11,
  AllowanceModuleCurrentDay = 13,
  LoginModuleOverviewPage = 103,
  InstructionSetModuleActivitiesPage = 301,
  InstructionSetModuleRegistrationsPage = 302,
  MessagingModuleInbox = 401,
  MessagingModuleOutbox = 402,
  MessagingModulePersonalbox = 403,
  MessagingModuleNewMessage = 404,
  ServiceTimesModuleDriver = 601,
  ServiceTimesModuleCodriver = 602,
  EcoCoachAssistantModuleWeekresult = 701,
  EcoCoachAssistantModuleDayresult = 702,
  EcoCoachModuleTrip = 703,
  ControlPanelModuleDriverSettings = 901,
  ControlPanelModuleDeviceSettings = 902,
  ControlPanelModuleDeviceHealth = 903,
}
