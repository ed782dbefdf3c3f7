/*
 * Closes the creation of a bar: it announces the new bar once the page is visible, opens it or
 * shares it. A model put together from the page's own fields serves both announcing and sharing,
 * so the bar needn't be fetched. Both ways out look for the name page in the navigation stack to
 * find where the creation began.
 */
#include "app/BookBar/Create/CompleteController.h"

#include "app/BookBar/Bar/BarLinks.h"
#include "app/BookBar/Create/CreateBarNameController.h"
#include "app/Links/BarPages.h"
#include "app/Shared/Sharing/SharePopupController.h"
#include "app/ZQ50API/Bar/BarNotification.h"
#include "platform/core/Classes.h"
#include "platform/ui/UINavigationController.h"

REGISTER_CLASS(CompleteController)

namespace {
// Only these four fields are filled; the rest keep their defaults.
Ref<BarDetailInfoModel> barCreatedOn(const CompleteController& page) {
    const auto bar = make<BarDetailInfoModel>();
    bar->barId = page.getedBarId;
    bar->barName = page.barName;
    bar->barDesc = page.barBriefIntro;
    bar->barImgUrl = page.selectedImageURL;
    return bar;
}

bool isFirstStep(const Ref<UIViewController>& page) {
    return qobject_cast<CreateBarNameController*>(page.get());
}
}

QString CompleteController::congratulations() const {
    return QString("恭喜你，“%1”吧已经创建成功啦！").arg(barName);
}

void CompleteController::announceBar() const {
    if (!getedBarId.isNull()) BarLinks::announce(CreateBarSuccessNotification, barCreatedOn(*this), bookID);
}

void CompleteController::buildUI() {
    ZQViewController::buildUI();
    congratulationsLabel->setText(congratulations());
}

void CompleteController::viewDidAppear(bool animated) {
    ZQViewController::viewDidAppear(animated);
    announceBar();
}

bool CompleteController::navigationControllerShouldPop(UINavigationController* navigation) {
    const auto& pages = navigation->viewControllers();
    const auto firstStep = std::ranges::find_if(pages, isFirstStep);
    // Without a page before the first step there is nothing to return to, so the ordinary pop goes
    // ahead.
    if (firstStep == pages.begin() || firstStep == pages.end()) return true;
    // With home, name, brief, tags, picture and this page on the stack, the name page is at 1 and
    // the pop goes to home at 0. The false below then stops the ordinary pop, which would go back
    // just one step.
    navigation->popToViewController(std::prev(firstStep)->get(), true);
    return false;
}

// Nobody goes back into the creation, which is done.
void CompleteController::goToBar() {
    if (getedBarId.isNull()) return;
    UINavigationController* navigation = navigationController();
    openBarPage({.barId = getedBarId, .name = barName, .from = BarEntry::JustCreated});
    auto pages = navigation->viewControllers();
    const auto firstStep = std::ranges::find_if(pages, isFirstStep);
    // If this page is still on top, no bar page was pushed, and cutting the stack would take away
    // the wrong pages.
    if (pages.last() == this || firstStep == pages.end()) return;
    // Takes out everything from the name page up to, but not including, the last page: home, name,
    // brief, this page and the bar become home and the bar.
    pages.erase(firstStep, std::prev(pages.end()));
    navigation->setViewControllers(pages);
}

void CompleteController::invitationFriends(UIButton* sender) {
    const auto info = BarLinks::shareInfoOf(*barCreatedOn(*this), barName);
    info->image = UIImage::imageNamed("AppIcon60x60");
    SharePopupController::shareController().shareWithInfo(info, ShareChannel(sender->tag()), this);
}

#include "moc_CompleteController.cpp"
