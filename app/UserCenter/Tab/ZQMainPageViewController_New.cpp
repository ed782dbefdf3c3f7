/*
 * Shows the table of cards and leads the taps in its rows to their pages. buildUI has the business
 * set up the rows, forces a layout so that cells exist, and keeps the first one as the head. The
 * surrounding tab fills that head through headerCell(). Events from the cells pass through
 * handleTableCellEvent to the handler for their kind of cell.
 */
#include "app/UserCenter/Tab/ZQMainPageViewController_New.h"

#include "app/Links/MyLists.h"
#include "app/Links/UserPages.h"
#include "app/UserCenter/Tab/ZQGradientView.h"
#include "app/ZQFramework/Controller/ZQNavigationBarBackground.h"
#include "app/ZQFramework/Route/LoginPage.h"
#include "platform/core/Classes.h"
#include "platform/ui/UIScreen.h"

REGISTER_CLASS(ZQMainPageViewController_New)

void ZQMainPageViewController_New::buildData() {
    // Set before the base class builds its data, so that it finds the business in place.
    business = mainPageShowBusiness;
    ZQTableContentWithProxyViewController::buildData();
}

void ZQMainPageViewController_New::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    ADoffsetY = 50;
    // Above the first row, where it shows only while the table is pulled down.
    const QRectF screen = UIScreen::mainScreen().bounds();
    // On a screen 800 high it reaches from -800 to 0, and so ends where the first row begins.
    const auto darkness = make<UIView>(screen.translated(0, -screen.height()));
    darkness->setBackgroundColor(ZQNavigationBarBackground::color);
    tableView->addSubview(darkness);
    tableView->allowsSelection = false; // only what stands in the rows does something
    mainPageShowBusiness->configModelForMainPage();
    view()->layoutIfNeeded();

    // Depends on the layout just done: without visible cells this would be null, and the next line
    // reads the head's height. The reference keeps the cell alive when it scrolls out of sight.
    head = Ref(qobject_cast<MainPageHeadCell*>(tableView->visibleCells().value(0)));
    // As high as the head, so the cover is opaque just when the head has scrolled by its own
    // height. It is added last and lies above the head's other views.
    const auto gradientView = make<ZQGradientView>(QRectF(0, 0, screen.width(), head->height()));
    gradientView->setBackgroundColor(ZQNavigationBarBackground::color);
    gradientView->setScrollView(tableView.get());
    head->addSubview(gradientView);
}

MainPageHeadCell* ZQMainPageViewController_New::headerCell() {
    // The head is set while the view is being built, so a caller may come before the page was ever
    // shown.
    loadViewIfNeeded();
    return head.get();
}

void ZQMainPageViewController_New::handleTableCellEvent(const CellEvent& event) {
    // Selecting a row means nothing here; the other events go to the two handlers below.
    if (event.number != CellEvent::Selected) event.dispatchTo(*this);
}

void ZQMainPageViewController_New::handleMainPageHeadCellEvent(MainPageHeadCell*, const NSIndexPath&,
                                                               int event, UIView*) {
    switch (event) {
    case MainPageHeadCell::Avatar:
        return PrizeMark::openPersonalInfo();
    case MainPageHeadCell::GoldBells:
    case MainPageHeadCell::SilverBells:
        // One page serves both kinds of bells: true asks for silver, false for gold.
        return MyLists::openBells(event == MainPageHeadCell::SilverBells);
    case MainPageHeadCell::Grade:
        return openGradePage();
    case MainPageHeadCell::Login:
        return openLoginPage();
    case MainPageHeadCell::Invitation:
        return openInvitationPage();
    }
}

void ZQMainPageViewController_New::handleMainPageIconGroupCellEvent(MainPageIconGroupCell*,
                                                                    const NSIndexPath&, int, UIView* sender) {
    // A sender of another class, or none, gives null and opens nothing.
    if (const auto* entry = qobject_cast<MainPageFunctionView*>(sender)) entry->open();
}

#include "moc_ZQMainPageViewController_New.cpp"
