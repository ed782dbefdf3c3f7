/*
 * Shows the rules of plans by embedding a web page as a child that fills in for content of its
 * own; the child gets its address before its view is loaded, and is embedded last.
 */
#include "app/ReadingPlan/Choosing/ReadPlanIntroduceController.h"

#include "app/Services/WebPages/WebAddress.h"
#include "app/Shared/Web/ZQ50InteractiveWebViewController.h"
#include "app/ZQFramework/Controller/ChildControllers.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ReadPlanIntroduceController)

void ReadPlanIntroduceController::buildData() {
    setTitle("读书计划说明");
    const auto page = make<ZQ50InteractiveWebViewController>();
    page->pageURL = WebAddress::planRules();
    page->loadViewIfNeeded(); // outside the stack it makes no bar of its own
    embedChild(*this, page, *view());
}

#include "moc_ReadPlanIntroduceController.cpp"
