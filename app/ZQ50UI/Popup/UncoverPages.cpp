#include "app/ZQ50UI/Popup/UncoverPages.h"

#include "app/ZQ50UI/Popup/AskingInTurn.h"
#include "app/ZQ50UI/Popup/ZQPopUpViewController.h"
#include "app/ZQFramework/Route/CurrentPage.h"
#include "platform/ui/UIViewController.h"
#include "platform/ui/components/OpenPopups.h"

namespace {
UIViewController* firstPresentedBy(const UIViewController& page) {
    if (page.presentedViewController()) return page.presentedViewController();
    for (const auto& child : page.childViewControllers()) {
        if (child->presentedViewController()) return child->presentedViewController();
    }
    return nullptr;
}

// The topmost first.
void dismissWithAllAbove(const Ref<UIViewController>& presented) {
    if (!presented) return;
    dismissWithAllAbove(presented->presentedViewController());
    presented->dismissViewController(false);
}
}

void uncoverPages() {
    putQuestionsOff();
    dismissOpenPopups();
    dismissCurrentShowingPopUpViewControllers();
    if (const UIViewController* page = currentPage()) dismissWithAllAbove(firstPresentedBy(*page));
}
