/*
 * Shows fixed menus in which a tap on a row opens a page. A subclass fills sections in buildData
 * with titles, image names and functions; the base draws its cells from that table and calls the
 * function of the tapped row. Rows are looked up by plain index, so the table must have been
 * filled before the view asks for its rows.
 */
#include "app/UserCenter/Earlier/MenuControllers.h"

#include "app/Common/SignInFirst.h"
#include "app/Links/MyLists.h"
#include "app/Links/OrderPages.h"
#include "app/Links/UserPages.h"
#include "platform/core/Classes.h"
#include "platform/ui/Look.h"

REGISTER_CLASS(ZQManagerViewController)
REGISTER_CLASS(ZQMyBookController)

void MenuTableController::buildUI() {
    ZQTableViewController::buildUI();
    tableView->setBackgroundColor(Look::background());
    // An empty footer keeps separator lines from being drawn for the unused space below the last
    // row.
    tableView->setTableFooterView(make<UIView>());
}

Ref<UITableViewCell> MenuTableController::cellForRow(UITableView*, const NSIndexPath& path) {
    const Entry& entry = sections[path.section][path.row];
    // Made anew for each request rather than reused, so nothing of another row has to be cleared.
    const auto cell = make<UITableViewCell>();
    cell->textLabel()->setText(entry.title);
    cell->textLabel()->setFont(UIFont::systemFontOfSize(Look::bodySize));
    cell->imageView()->setImage(UIImage::imageNamed(entry.imageName));
    cell->setAccessoryType(UITableViewCell::DisclosureIndicator);
    return cell;
}

void MenuTableController::didSelectRow(UITableView*, const NSIndexPath& path) {
    // Done before the page opens, so the row is not still marked when the user comes back.
    tableView->deselectRow(path, true);
    sections[path.section][path.row].open();
}

UIScrollView* ZQManagerViewController::scrollView() {
    // The table is made with the view, and the container may ask for it before the page was ever
    // shown.
    loadViewIfNeeded();
    return tableView.get();
}

void ZQManagerViewController::buildData() {
    // Each inner list is a section of its own, here with two, four and three rows.
    sections = {{{"我的频道", "UserCenter_New_pd", MyLists::openChannels},
                 {"我的吧", "UserCenter_New_sb", MyLists::openBars}},
                {{"我的铃铛", "UserCenter_New_ld", [] { MyLists::openBells(); }},
                 {"我的积分", "UserCenter_New_jf", MyLists::openPoints},
                 {"我的卡券", "UserCenter_New_kq", MyLists::openCardsAndTickets},
                 {"我的订单", "UserCenter_New_dd", MyLists::openOrders}},
                {{"收货地址", "UserCenter_New_dz",
                  [] {
                      // Tested at the tap and not when the table is built, so a login made in
                      // between counts.
                      if (isSignedInOrLogIn()) openAddressesPage();
                  }},
                 {"意见反馈", "UserCenter_New_fk", openFeedbackPage},
                 {"设置", "UserCenter_Settings", openSettingsPage}}};
}

void ZQManagerViewController::buildUI() {
    MenuTableController::buildUI();
    // The empty header keeps the first row clear of the header that the pages share. It needs the
    // table and the view, so the base has to run first.
    tableView->setTableHeaderView(make<UIView>(QRectF(0, 0, view()->width(), headerRoomOf(*this))));
}

void ZQMyBookController::buildData() {
    sections = {{{"我的订单", "UserCenter_New_dd", MyLists::openOrders},
                 {"我的吧", "UserCenter_New_sb", MyLists::openBars},
                 {"我的频道", "UserCenter_New_pd", MyLists::openChannels},
                 {"我的书友", "UserCenter_New_sy", [] {
                      if (isSignedInOrLogIn()) openFriendsPage();
                  }}}};
}

#include "moc_MenuControllers.cpp"
