/*
 * Runs the page of one chat: the list of messages, the input bar, the menu, and what a tap on a
 * message opens. buildData makes the ChatBusiness from the page's parameters and must run before
 * buildUI, which reads the partner from it. The table reads its rows from the business through
 * messagesArray. Added and changed rows are announced by signals, whereas loading and clearing the
 * history reload the table here. Text from the input bar goes to the business, and each move of
 * the bar scrolls the list to its end.
 */
#include "app/IM/Chat/ZQChatViewController.h"

#include "app/Common/BuryPoint.h"
#include "app/Common/ZQ50AppSettings.h"
#include "app/IM/Chat/Cells/ChatCells.h"
#include "app/IM/Chat/ChatGifts.h"
#include "app/IM/Chat/ZQChatReportViewController.h"
#include "app/Links/UserPages.h"
#include "app/Services/Messages/Store/MessageFormat.h"
#include "app/Services/Messages/Store/PartnerIds.h"
#include "app/Services/Posting/Draft.h"
#include "app/ZQ50UI/Widgets/BookRefreshHeader.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/NSString/Util.h"
#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"
#include "app/ZQFramework/NewDay.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "app/ZQFramework/Route/ZQRouteInfo.h"
#include "platform/core/Classes.h"
#include "platform/core/Log.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UINib.h"
#include "platform/ui/components/KeyboardManager.h"
#include "platform/ui/input/DeskKeys.h"

REGISTER_CLASS(ZQChatViewController)

namespace {
// Keeps taps and keys from the page while its menu is open.
class MenuLayer : public UIView {
public:
    MenuLayer(const QRectF& frame, const Block& close) : UIView(frame), close(close) {}
    void touchesBegan(const UITouches& touches, const UIEvent&) override {
        // A touch on the menu belongs to a view inside this one, so only the space around the menu
        // closes it.
        if (touches.first()->view() == this) close();
    }

private:
    const Block close;
};

// Opens what a shared message points to: "shareType" chooses the kind of page, and the fields
// inside "params" say which one.
void openSharedItem(const QVariantMap& content) {
    BuryPoint::modelWrap().setWay(BuryPoint::Way::Sharing);
    BuryPoint::modelWrap().setShowType(BuryPoint::ShowType::Chat);
    const QVariantMap jump = MessageFormat::objectOf(content["params"]);
    const auto text = [&](const char* key) {
        return jump[key].toString().isEmpty() ? "" : jump[key].toString();
    };
    // Without a saleId, a mediaId such as "12345" passes, while "abc" ends here with the message.
    if (jump.contains("mediaId") && text("saleId").isEmpty() && !isAllNumber(text("mediaId")))
        return void(ZQHUD::alertWithMessage("书城里没有这本书")); // it is a file of the friend's own
    // An absent targetSource stays an invalid QVariant, so that it can be told from a source of 0.
    const QVariant source = jump.contains("targetSource") ? text("targetSource").toLongLong() : QVariant();
    // A missing or unreadable bookType gives 0 here, and 0 is passed on as 1.
    const qint64 bookType = jump["bookType"].toLongLong();
    const auto info = ZQRouteInfo::routeWithChannelID(
        text("channelId"), text("articalId"), source, text("bookListId"), text("saleId"), text("mediaId"),
        bookType ? bookType : 1, text("dissertationTitle"), text("dissertationHtmlPath"), text("barId"));
    ZQRoute::route().pushToView(ContentKind(content["shareType"].toULongLong()), *info);
}
}

void ZQChatViewController::buildData() {
    ZQViewController::buildData();
    const Params given = params(*this);
    chat = make<ChatBusiness>(ChatPartner{given["imAccount"].toString(), given["nickName"].toString(),
                                          given["custImg"].toString(), given["channelOwner"].toInt()});
    PartnerIds::remember(chat->partner.imAccount, given["custId"].toString());
    connect(chat.get(), &ChatBusiness::rowsAdded, this, &ZQChatViewController::showAddedRows);
    connect(chat.get(), &ChatBusiness::rowChanged, this, &ZQChatViewController::showChangedRow);
    NotificationCenter::shared().addObserver(this, UserDidLogoutNotification, [this](const Notification&) {
        ZQRoute::route().popView(this); // the next one has other chats
    });
    // Made once and shared: cellForRow gives it to each cell it fills.
    cellSelectedCommand =
        CellEvent::command(this, [this](const CellEvent& event) { handleCellEvent(event); });
}

void ZQChatViewController::buildUI() {
    ZQViewController::buildUI();
    ADoffsetY = 40;
    setTitle(chat->partner.nickName);
    const auto more = itemWithImageName("im_geren", this, &ZQChatViewController::toggleMenu);
    more->customView()->accessibilityLabel = "更多";
    navigationItem()->setRightBarButtonItems({spacer(), more});

    inputBar->setOffersGifts(ZQ50AppSettings::settings().giveBookEnabled);
    connect(inputBar.get(), &ChatInputBar::wrote, this, [this](const QString& text) { chat->send(text); });
    // The bar has another place now, so the last message is brought back into view, and the way
    // out is set by whether the faces show.
    connect(inputBar.get(), &ChatInputBar::moved, this, [this] {
        scrollToLastRow(true);
        showWayOut();
    });
    // The key contains the account, so the text left unsent to one partner does not turn up in the
    // chat with another.
    Draft::of("chatDraft " + chat->partner.imAccount)->bind(*inputBar->editor);
    buildList();
}

void ZQChatViewController::buildList() {
    for (const QString& name : ChatCells::names())
        tableView->registerNib(name, name);
    tableView->setDataSource(this);
    tableView->setDelegate(this);
    // loadHistoryPage may remove this header, so it goes through the main queue and does not run
    // straight from the header's own callback.
    const auto header = make<RefreshHeader>([this] { mainQueue(this, [this] { loadHistoryPage(); }); });
    showWhiteTurningBook(*header);
    header->setBackgroundColor(Qt::transparent);
    tableView->addSubview(header);
    NotificationCenter::shared().addObserver(this, NewDayNotification,
                                             [this](const Notification&) { tableView->reloadData(); });
    // Comes after the header is in the table, because loadHistoryPage returns at once when it
    // finds none.
    loadHistoryPage();
}

void ZQChatViewController::viewWillAppear(bool animated) {
    ZQViewController::viewWillAppear(animated);
    if (navigationController()) navigationController()->setNavigationBarHidden(false, animated);
    chat->resume();
}

void ZQChatViewController::viewDidAppear(bool animated) {
    ZQViewController::viewDidAppear(animated);
    // Off while this page shows, since the input bar places itself on the keyboard.
    // viewWillDisappear turns it on again for the other pages.
    KeyboardManager::shared().setEnabled(false);
    if (!inputBar->showsFaces()) inputBar->editor->becomeFirstResponder(); // on a desk one writes at once
}

void ZQChatViewController::viewWillDisappear(bool animated) {
    ZQViewController::viewWillDisappear(animated);
    KeyboardManager::shared().setEnabled(true);
    chat->pause();
    ChatStore::failUnsentMessages();
}

void ZQChatViewController::viewDidLayoutSubviews() {
    ZQViewController::viewDidLayoutSubviews();
    // The first layout that gives the table a height scrolls to the newest message. Later ones
    // must not, or they would pull the user away from older messages. The flag stays false as long
    // as the height is 0.
    if (tableView->height() > 0 && !std::exchange(isLaidOut, true)) scrollToLastRow(false);
}

// The list

void ZQChatViewController::loadHistoryPage() {
    RefreshHeader* header = RefreshHeader::of(tableView.get());
    if (!header) return;
    header->endRefreshing();
    // When the business answers false the header goes, and with it the way to ask for more; later
    // calls stop at the test above.
    if (!chat->loadHistoryPage()) header->removeFromSuperview();
    tableView->reloadData();
}

// Shows rows that the business has already put into its list. places holds their indexes there; it
// must not be empty, and the test below counts on ascending order.
void ZQChatViewController::showAddedRows(const QList<int>& places) {
    NSIndexPaths paths;
    for (int place : places)
        paths << NSIndexPath(0, place);
    // With 20 rows of which 3 are new, the new ones are last if the first stands at 20 - 3 = 17.
    const bool areLast = places.first() == messagesArray().size() - places.size();
    // Only rows at the end of a table that is laid out and in a window are inserted one by one; in
    // other cases the whole table is read again.
    if (isLaidOut && view()->window() && areLast)
        tableView->insertRows(paths);
    else
        tableView->reloadData();
    scrollToLastRow(view()->window());
}

void ZQChatViewController::showChangedRow(int index) {
    // Without a cell for the row there is nothing to redraw: cellForRow will read the changed
    // message when it next fills one.
    if (auto* cell = qobject_cast<ZQChatCell*>(tableView->cellForRow({0, index})))
        cell->setCellWithModel(messagesArray()[index], timeBefore(index));
}

void ZQChatViewController::scrollToLastRow(bool animated) {
    if (messagesArray().isEmpty()) return;
    tableView->scrollToRow({0, int(messagesArray().size()) - 1}, UITableView::ScrollBottom, animated);
}

// The time of the message above, or an empty text for the first row. Height and content are both
// worked out with it, so heightForRow, cellForRow and showChangedRow have to pass the same value,
// or a cell would not fit what it shows.
QString ZQChatViewController::timeBefore(int index) const {
    return index > 0 ? messagesArray()[index - 1]->time : "";
}

int ZQChatViewController::numberOfRowsInSection(UITableView*, int) { return int(messagesArray().size()); }

double ZQChatViewController::heightForRow(UITableView*, const NSIndexPath& path) {
    return ChatCells::heightFor(*messagesArray()[path.row], timeBefore(path.row));
}

Ref<UITableViewCell> ZQChatViewController::cellForRow(UITableView*, const NSIndexPath& path) {
    const Ref<ZQChatTextModel>& row = messagesArray()[path.row];
    // nameFor has to give one of ChatCells::names(), as buildList registers no others, and the
    // cast below relies on each of them being a ZQChatCell.
    const Ref<UITableViewCell> made = tableView->dequeueReusableCell(ChatCells::nameFor(*row));
    auto& cell = static_cast<ZQChatCell&>(*made);
    cell.selectedCommand = cellSelectedCommand;
    cell.delegate = this;
    cell.setCellWithModel(row, timeBefore(path.row));
    return made;
}

// Taps in it

void ZQChatViewController::handleCellEvent(const CellEvent& event) {
    LogDebug("chat cell event %1", event.number);
    const auto* cell = qobject_cast<ZQChatCell*>(event.cell.get());
    // A reference of its own keeps the message alive during the handling, even if the cell gets
    // another row meanwhile.
    const Ref<ZQChatTextModel> row = cell ? cell->row() : nullptr;
    if (!row) return;
    switch (event.number) {
    case ZQChatCell::BubbleTapped:
    case ZQChatCell::GiftTapped:
        return openBubble(*row);
    case ZQChatCell::AvatarTapped:
        return openOtherCenter(*row);
    case ZQChatCell::ResendTapped:
        return chat->resend(row);
    }
}

// Puts the keyboard away for a message of whatever type, but only "Share" and "Book" open
// something.
void ZQChatViewController::openBubble(const ZQChatTextModel& row) {
    inputBar->editor->resignFirstResponder();
    if (row.type == "Share") openSharedItem(row.contentFields());
    if (row.type == "Book") ChatGifts::shared().openPacket(row, chat->partner);
}

void ZQChatViewController::giveBooks() { ChatGifts::shared().give(chat->partner); }

void ZQChatViewController::openOtherCenter(const ZQChatTextModel& row) {
    if (!row.isSelf) openPersonalPage(row.userId);
}

void ZQChatViewController::closeInputAndMenu() {
    inputBar->close();
    closeMenu();
}

// The menu

void ZQChatViewController::toggleMenu() {
    // menu doubles as the sign that the menu is open, so the same button opens and closes it.
    if (menu) return closeMenu();
    menu = UINib::view<ZQChatMoreView>("ZQChatMoreView");
    // Ends 3 short of the right edge: in a view 375 wide it reaches from 252 to 372.
    menu->setFrame({view()->width() - 123, 0, 120, 80});
    // The page owns the menu and the menu owns this block, so a strong reference to the page would
    // keep both alive for ever.
    menu->deleteMsgBlock = [page = QPointer(this)] {
        if (page) page->clearHistory();
    };
    menu->reportBtn->addTarget(this, &ZQChatViewController::report, UIControl::TouchUpInside);
    view()->endEditing(); // the keys are the menu's
    const auto layer = make<MenuLayer>(view()->bounds(), [this] { closeMenu(); });
    layer->addSubview(menu);
    setAnswersByKeys(*layer);
    // The way out leads back to writing, whereas a tap beside the menu only closes it.
    setWayOut(*layer, this, [this] { goOnWriting(); });
    layer->setAlpha(0);
    view()->addSubview(layer);
    UIView::animate(0.2, [&] { layer->setAlpha(1); });
}

void ZQChatViewController::closeMenu() {
    // The menu's superview is its MenuLayer, which has to go too, or it would go on catching
    // touches. Emptying menu first makes a second call do nothing.
    if (const auto shown = std::exchange(menu, nullptr)) shown->superview()->removeFromSuperview();
}

void ZQChatViewController::goOnWriting() {
    closeInputAndMenu();
    inputBar->editor->becomeFirstResponder();
}

// Run at each move of the bar: while the faces show, the way out is goOnWriting, and otherwise an
// empty function takes its place.
void ZQChatViewController::showWayOut() {
    const auto closeFaces = [this] { goOnWriting(); };
    setWayOut(*view(), this, inputBar->showsFaces() ? closeFaces : std::function<void()>());
}

void ZQChatViewController::clearHistory() {
    chat->clearHistory();
    // Comes after the business has cleared its rows, because the table counts them anew here.
    tableView->reloadData();
    closeMenu();
    ZQHUD::alertWithMessage("已清除");
}

// Needs the custId that the page was opened with, and does nothing without one. The new page gets
// its fields before it is pushed.
void ZQChatViewController::report() {
    const QString custId = params(*this)["custId"].toString();
    if (custId.isEmpty()) return;
    const auto page = make<ZQChatReportViewController>();
    page->custId = custId;
    page->nickName = chat->partner.nickName;
    ZQRoute::route().pushView(page);
    closeMenu();
}

#include "moc_ZQChatViewController.cpp"
