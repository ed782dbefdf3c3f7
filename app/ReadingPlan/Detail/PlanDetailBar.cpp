/*
 * Fills a page's navigation item and swaps it between two sets of items: title, back, menu and
 * calendar for the plan, or close, month and perhaps a confirm button for the calendar. The back
 * button pops the page itself; the other taps leave as signals. One scroll offset drives the
 * background, shadow line, icons and title colour together, so they change at the same moment. The
 * guide bubble has its own life, ended for good by a flag in the user defaults.
 */
#include "app/ReadingPlan/Detail/PlanDetailBar.h"

#include "app/ReadingPlan/Choosing/PlanPage.h"
#include "app/Shared/Plans/PlanBars.h"
#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/UserDefaults.h"
#include "platform/ui/UIColor.h"
#include "platform/ui/UINib.h"

namespace {
const QString guideWasFollowed = "kHasSetBeginTime";
}

// The page is kept by reference, here and in the back button's action, so it has to outlive the
// bar.
PlanDetailBar::PlanDetailBar(ZQViewController& page)
    : page(page),
      title(PlanBars::titleLabel({})),
      back(
          PlanBars::button("ReadPlan_backwhite", "返回", this, [&page] { ZQRoute::route().popView(&page); })),
      calendar(PlanBars::button("ReadPlan_riliWhite", "日历", this, [this] { emit calendarTapped(); })),
      menu(PlanBars::button("iPhone_bookshelf_menu", "菜单", this, [this] { emit menuTapped(); })) {
    calendar->setWidth(35);
    monthLabel->setFont(UIFont::systemFontOfSize(15));
    monthLabel->setTextColor(PlanPage::accent);
    page.navigationItem()->setTitleView(title);
    showPlanItems(false);
    followScrolling(0);
}

void PlanDetailBar::showPlanItems(bool withActions) {
    using Items = UINavigationItem::Items;
    title->setText("读书计划");
    PlanBars::setLeftItems(page, {itemWithView(back)});
    page.navigationItem()->setRightBarButtonItems(
        withActions ? Items{itemWithView(menu), itemWithView(calendar)} : Items());
}

void PlanDetailBar::showCalendarItems(bool withConfirm) {
    title->setText({});
    const auto close =
        PlanBars::item("ReadPlan_calendarBack", "关闭日历", this, [this] { emit calendarClosed(); });
    PlanBars::setLeftItems(page, {close, itemWithView(monthLabel)});
    // Emptied before the early return below, or the plan's buttons would stay beside the calendar
    // when there is nothing to confirm.
    page.navigationItem()->setRightBarButtonItems({});
    if (!withConfirm) return;
    const auto confirm = UINib::view<UIButton>("PlanStartConfirmButton");
    confirm->addTarget(this, &PlanDetailBar::confirmTapped, UIControl::TouchUpInside);
    page.navigationItem()->setRightBarButtonItem(itemWithView(confirm));
}

void PlanDetailBar::showMonth(const QDate& month) { monthLabel->setText(month.toString("yyyy年MM月")); }

void PlanDetailBar::followScrolling(double offset) {
    // A switch rather than a fade from nothing: offset 9 gives density 0, 10 gives 0.5, and from
    // 20 on it stays at 1.
    opaque = offset >= 10;
    const double density =
        opaque ? std::min(0.05 * offset, 1.0) : 0; // full before the plan's name is behind it
    // Without a background view just this colouring is skipped; the icons and the title still
    // follow.
    if (UIView* background = page.navigationBarBackground())
        background->setBackgroundColor(UIColor::withAlpha(PlanBars::lightColor, density));
    page.shadowView()->setBackgroundColor(UIColor::colorWithRGB(230, 230, 230, density));
    title->setTextColor(opaque ? PlanBars::textColor : QColor(Qt::white));
    back->setImage(UIImage::imageNamed(opaque ? "ReadPlan_back" : "ReadPlan_backwhite"));
    calendar->setImage(UIImage::imageNamed(opaque ? "ReadPlan_riliBlack" : "ReadPlan_riliWhite"));
    menu->setImage(UIImage::imageNamed(opaque ? "black_more" : "iPhone_bookshelf_menu"));
    page.setNeedsStatusBarAppearanceUpdate();
}

void PlanDetailBar::showSetbeginTimeGuideView() {
    if (guideImageView || UserDefaults::standard().boolean(guideWasFollowed)) return;
    guideImageView = UINib::view<UIView>("PlanStartGuide");
    guideImageView->setOrigin({page.view()->width() - 46 - guideImageView->width(), 0});
    page.view()->addSubview(guideImageView);
}

void PlanDetailBar::removeGuideView() {
    if (!guideImageView) return;
    // The flag is written when a bubble is really taken away; a call without one returns above and
    // leaves the guide to be shown later.
    std::exchange(guideImageView, nullptr)->removeFromSuperview();
    UserDefaults::standard().set(guideWasFollowed, true);
}

#include "moc_PlanDetailBar.cpp"
