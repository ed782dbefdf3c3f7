/*
 * Shows the user's book friends from the stored records first, then asks the server for them
 * whenever the page is about to appear. Once buildUI has filled dataArray, each later change goes
 * through show(), which swaps the rows, redraws the table and sets or clears the empty error. Taps
 * on a cell's status come back to statusTapped, which sends a new follow at once and otherwise
 * asks on a sheet first. The text field and the add button lead to other pages.
 */
#include "app/IM/Friends/ZQBookFriendViewController.h"

#include "app/Common/SignInFirst.h"
#include "app/Common/UserInfo.h"
#include "app/Common/ZQGlobal.h"
#include "app/IM/Friends/BookFriendCells.h"
#include "app/IM/Friends/FriendPages.h"
#include "app/IM/Friends/ZQAddFriendFromNearPersonPageController.h"
#include "app/IM/Friends/ZQSearchMyFriendsViewController.h"
#include "app/Links/BarPages.h"
#include "app/Links/UserPages.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/ZQHelperView.h"
#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"
#include "platform/core/Classes.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/input/TapStop.h"

REGISTER_CLASS(ZQBookFriendViewController)

namespace {
void openChatWith(const DBBookFriendModel& reader) {
    openChatPage({.account = reader.imAccount,
                  .name = reader.nickName,
                  .picture = reader.custImg,
                  .pubId = reader.pubCustId,
                  .ownsChannel = reader.channelOwner.toInt()});
}
}

void ZQBookFriendViewController::buildUI() {
    ZQTableContentViewController::buildUI();
    const auto addButton = itemWithImageName("add_friend_btn", this, [this] { addFriend(); });
    addButton->customView()->accessibilityLabel = "添加书友";
    navigationItem()->setRightBarButtonItems({spacer(), addButton});
    textfield->setDelegate(this);
    setWaitsForTap(*textfield);
    tableView->registerNib("ZQBookFriendTableViewCell", "cell");
    tableView->setDataSource(this);
    tableView->setDelegate(this);
    setEnableRefreshAccessory(true);
    // Assigned directly and not through show(): without records, show() would set the empty error
    // before the server was asked, and loadData would then skip its loading state.
    dataArray = DBBookFriendModel::all();
    connect(bfBusiness.get(), &ZQBookFriendBusiness::dataArrayChanged, this,
            [this] { show(bfBusiness->dataArray()); });
}

void ZQBookFriendViewController::viewWillAppear(bool animated) {
    ZQTableContentViewController::viewWillAppear(animated);
    tableView->reloadData(); // the search may have changed relations
    loadData({});
}

void ZQBookFriendViewController::viewDidAppear(bool animated) {
    ZQTableContentViewController::viewDidAppear(animated);
    showGuideIfNeeded();
}

void ZQBookFriendViewController::showGuideIfNeeded() {
    // The guide needs a finished load and a page on screen, in whichever order they come. Both
    // loadData and viewDidAppear call this, and the later of the two gets through. The flag is
    // stored before the guide is built, so a further call returns here.
    if (!hasLoaded || !isOnScreen() || ZQGlobal::hasShowBookFriendGuideView()) return;
    ZQGlobal::setHasShowBookFriendGuideView(true);
    // On a view 375 wide the arrow starts at 274 and ends at the right edge, and the lower picture
    // starts at (375 - 251) / 2 = 62.
    const double width = view()->bounds().width();
    const auto guide =
        make<ZQHelperView>(QList{UIImage::imageNamed("UserCenter_BookFriendGuideViewArrow"),
                                 UIImage::imageNamed("UserCenter_BookFriendGuideViewBottom")},
                           QList{QRectF(width - 101, 20, 101, 86), QRectF((width - 251) / 2, 126, 251, 176)},
                           QColor::fromRgbF(0, 0, 0, 0.7f));
    guide->autoDismiss = false;
    guide->showInView(view()->window());
}

void ZQBookFriendViewController::loadData(const QVariant&) {
    const AsyncTask<> load = bfBusiness->fetchBookFriends();
    // The loading state appears just when there is nothing else to look at, neither rows nor an
    // error. The cursor is ignored.
    if (dataArray.isEmpty() && !error()) showLoading(load);
    load.continueWith(this, [this](const AsyncTask<>& ended) {
        // Comes before the error check so that the refresh header is released after a failure too.
        // A failed load leaves hasLoaded alone, so the guide goes on waiting for a success.
        endRefreshing();
        if (ended.error()) return setError(ended.takeError()); // it is not that there is nobody
        hasLoaded = true;
        showGuideIfNeeded();
    });
}

void ZQBookFriendViewController::show(BookFriends friends) {
    dataArray = std::move(friends);
    tableView->reloadData();
    // An empty list counts as an error with its own prompt; a filled one clears what an earlier
    // load left behind.
    setError(dataArray.isEmpty() ? ZQBusiness::emptyError() : Error());
}

ZQPromptMetadata ZQBookFriendViewController::promptMetadataForError(int code) {
    return FriendPages::nobodyPrompt(code, {"在附近转转", openNearbyPage});
}

void ZQBookFriendViewController::addFriend() {
    if (isSignedInOrLogIn()) ZQRoute::route().pushView(make<ZQAddFriendFromNearPersonPageController>());
}

void ZQBookFriendViewController::createBar() { openBarCreation(); }

bool ZQBookFriendViewController::textFieldShouldBeginEditing(UITextField*) {
    const auto search = make<ZQSearchMyFriendsViewController>();
    // The list is copied but its records are shared, so a relation changed in the search is seen
    // here after the reload in viewWillAppear.
    search->sourceArray = dataArray;
    FriendPages::openSearch(search);
    return false;
}

Ref<UITableViewCell> ZQBookFriendViewController::cellForRow(UITableView*, const NSIndexPath& path) {
    const auto reader = dataArray[path.row];
    // The block keeps the record and not its row, since the rows may be replaced before the tap.
    // The page is held weakly, so a tap after its end does nothing.
    return ZQBookFriendTableViewCell::cellIn(*tableView, "cell", reader.get(),
                                             [page = QPointer(this), reader] {
                                                 if (page) page->statusTapped(reader);
                                             });
}

void ZQBookFriendViewController::didSelectRow(UITableView*, const NSIndexPath& path) {
    tableView->deselectRow(path, true);
    openPersonalPage(dataArray[path.row]->pubCustId);
}

void ZQBookFriendViewController::statusTapped(const Ref<DBBookFriendModel>& reader) {
    // Worked out before the sheet opens and carried by its block, so what is sent is what the user
    // was asked about, even if the record changes meanwhile.
    const QString action = ZQBookFriendBusiness::actionFor(reader->relationShip.toInt());
    if (action == ZQ50API::addBookFriend) return send(reader, action);
    askOnSheet(this, {}, {{"私信TA", [reader] { openChatWith(*reader); }}, {"取消关注", [=, this] {
                                                                                send(reader, action);
                                                                            }}});
}

// From the table, for a load may have replaced the records meanwhile.
void ZQBookFriendViewController::send(const Ref<DBBookFriendModel>& reader, const QString& action) {
    ZQBookFriendBusiness::addOrCancelAttentionWithModel(reader, action).then(this, [this](Nothing) {
        show(DBBookFriendModel::all());
    });
}

#include "moc_ZQBookFriendViewController.cpp"
