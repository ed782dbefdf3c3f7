#include "app/ReadingPlan/Choosing/ReadPlanIntroduceController.h"

#include "app/Web/WebAddress.h"
#include "app/ZQFramework/Controller/ChildControllers.h"
#include "app/ZQFramework/Network/ZQNetworkConfigure.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "app/ZQFramework/Route/UILink.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ReadPlanIntroduceController)

void ReadPlanIntroduceController::buildData() {
    setTitle("读书计划说明");
    const QString address = WebAddress::joined(ZQNetworkConfigure::sharedConfigure().baseHost(),
                                               "media/h5/fenxiang/dushujihua/plan_instruction.html");
    const Ref<UIViewController> page = instantiateController("xib://ZQ50InteractiveWebViewController");
    Scheme::applyParams({{"pageURL", address}}, *page);
    page->loadViewIfNeeded(); // outside the stack it makes no bar of its own
    embedChild(*this, page, *view());
}

#include "moc_ReadPlanIntroduceController.cpp"
