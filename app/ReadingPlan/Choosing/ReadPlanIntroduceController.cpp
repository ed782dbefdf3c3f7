#include "app/ReadingPlan/Choosing/ReadPlanIntroduceController.h"

#include "app/Services/WebPages/WebAddress.h"
#include "app/ZQFramework/Controller/ChildControllers.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "app/ZQFramework/Route/UILink.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ReadPlanIntroduceController)

void ReadPlanIntroduceController::buildData() {
    setTitle("读书计划说明");
    const Ref<UIViewController> page = instantiateController("xib://ZQ50InteractiveWebViewController");
    Scheme::applyParams({{"pageURL", WebAddress::planRules()}}, *page);
    page->loadViewIfNeeded(); // outside the stack it makes no bar of its own
    embedChild(*this, page, *view());
}

#include "moc_ReadPlanIntroduceController.cpp"
