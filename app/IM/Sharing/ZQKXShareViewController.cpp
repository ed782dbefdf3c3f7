/*
 * Lists the book friends, narrows them while a search runs and sends the shared thing to the one
 * who is picked. The table reads its rows through shownFriends, which switches between the full
 * list and the matches, so a change to either needs a reload. A tap on a row ends the search and
 * opens a card over the window. The card's send button leads to sendShare, which prepares the
 * share, starts sending it and leaves the page without waiting for delivery.
 */
#include "app/IM/Sharing/ZQKXShareViewController.h"

#include "app/Links/UserPages.h"
#include "app/Services/Messages/ZQIMMsgManager.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"
#include "app/ZQFramework/Controller/PassingMessage.h"
#include "platform/core/Classes.h"
#include "platform/ui/components/KeyboardManager.h"

REGISTER_CLASS(ZQShareTableViewCell)
REGISTER_CLASS(ZQKXShareViewController)

namespace {
// Where the table starts: at 104 while inputBGView shows, and 40 higher, at 64, while the search
// header stands in for the navigation bar.
constexpr double belowNavigationBar = 64, belowSearchBar = 104;

void openChatWith(const ZQBookFriendModel& bookFriend) {
    openChatPage({.account = bookFriend.imAccount,
                  .name = bookFriend.nickName,
                  .picture = bookFriend.custImg,
                  .pubId = bookFriend.pubCustId,
                  .ownsChannel = bookFriend.channelOwner.toInt()});
}
}

void ZQShareTableViewCell::setCellWithModel(const ZQBookFriendModel& bookFriend) {
    nameLabel->setText(bookFriend.nickName);
    // Line breaks and runs of spaces become single spaces, so an introduction of several lines
    // fits one label.
    levelLabel->setText(bookFriend.introduct.simplified());
    avatarImage->setImageWithURL(bookFriend.custImg, UIImage::imageNamed("im_avatar"));
}

// The card is a subview of the window and its block holds a plain pointer to this page, so it must
// not outlast the page.
ZQKXShareViewController::~ZQKXShareViewController() { cancelInShareView(); }

void ZQKXShareViewController::buildData() {
    ZQViewController::buildData();
    business = make<FriendShareBusiness>();
    ZQIMMsgManager::baseConfiguration();
}

void ZQKXShareViewController::buildUI() {
    ZQViewController::buildUI();
    promptEdgeInsets = makeInsets(belowNavigationBar, 0, 0, 0);
    tableview->registerNib("ZQShareTableViewCell", "cell");
    tableview->setDataSource(this);
    tableview->setDelegate(this);
}

void ZQKXShareViewController::viewWillAppear(bool animated) {
    ZQViewController::viewWillAppear(animated);
    if (navigationController()) navigationController()->setNavigationBarHidden(false, animated);
    // The only page of a stack has nothing below it to go back to, so it gets a button of its own
    // that goes through leave.
    if (navigationController() && navigationController()->viewControllers().size() == 1) {
        const auto back = itemWithImageName("icon_back", this, [this] { leave(true); });
        back->customView()->accessibilityLabel = "返回";
        navigationItem()->setLeftBarButtonItem(back);
    }
    loadData({});
}

void ZQKXShareViewController::viewDidAppear(bool animated) {
    ZQViewController::viewDidAppear(animated);
    // The manager is shared by the whole application; viewWillDisappear switches it on again for
    // the other pages.
    KeyboardManager::shared().setEnabled(false);
}

void ZQKXShareViewController::viewWillDisappear(bool animated) {
    ZQViewController::viewWillDisappear(animated);
    KeyboardManager::shared().setEnabled(true);
    // Ending the search also brings back the navigation bar, which the next page of the stack
    // would otherwise find hidden.
    tapInBGView();
    cancelInShareView();
}

void ZQKXShareViewController::loadData(const QVariant&) {
    showLoadingWhile(this, friends().loadFriends()).then(this, [this](Nothing) { tableview->reloadData(); });
}

ZQPromptMetadata ZQKXShareViewController::promptMetadataForError(int code) {
    if (code != emptyResult) return {};
    // The button is offered only if the friends list itself is empty, not a search, and if the
    // page was pushed rather than presented.
    const bool canLookAround = !isSearchEmpty && !isPresented();
    return {"blank_wodedushu_shuyou", "男神软妹文青学霸一个没有？",
            canLookAround ? Answer{"在附近转转", openNearbyPage} : Answer()};
}

// The list

const FriendShareBusiness::Friends& ZQKXShareViewController::shownFriends() const {
    // A search without a match also leaves searchArray empty, so the full list stays in the table,
    // under searchBGView.
    return searchArray.isEmpty() ? friends().dataArray() : searchArray;
}

int ZQKXShareViewController::numberOfRowsInSection(UITableView*, int) { return int(shownFriends().size()); }

Ref<UITableViewCell> ZQKXShareViewController::cellForRow(UITableView*, const NSIndexPath& path) {
    const Ref<UITableViewCell> cell = tableview->dequeueReusableCell("cell");
    static_cast<ZQShareTableViewCell&>(*cell).setCellWithModel(*shownFriends()[path.row]);
    return cell;
}

void ZQKXShareViewController::didSelectRow(UITableView*, const NSIndexPath& path) {
    // Taken before the search ends, because tapInBGView empties searchArray and the row would then
    // count in the full list: row 1 of two matches would become the second of all friends. value()
    // gives null for a row out of range.
    const Ref<ZQBookFriendModel> chosen = shownFriends().value(path.row);
    tapInBGView();
    if (chosen) showCardFor(chosen);
}

// Searching

void ZQKXShareViewController::showTopSearchView() {
    // A header that is there means that a search is already running.
    if (searchMaskView) return;
    navigationController()->setNavigationBarHidden(true, false);
    inputBGView->setHidden(true);
    tableViewTopConstriant->setConstant(belowNavigationBar);
    searchBGView->setHidden(false);
    searchMaskView = ZQShareSearchMaskView::maskView();
    // From 20 down to 64, so the header ends just where the table now begins.
    searchMaskView->setFrame({0, 20, view()->width(), belowNavigationBar - 20});
    // Put off to the main queue, since tapInBGView lets go of the header whose block is still
    // running.
    searchMaskView->cancelBlock = [this] { mainQueue(this, [this] { tapInBGView(); }); };
    searchMaskView->searchBlock = [this](const QString& text) { searchWithText(text); };
    searchMaskView->layer()->setZPosition(10000);
    view()->addSubview(searchMaskView);
    searchMaskView->textfield->becomeFirstResponder();
}

void ZQKXShareViewController::searchWithText(const QString& text) {
    searchArray = text.isEmpty() ? FriendShareBusiness::Friends() : friends().friendsMatching(text);
    // Has to be set before setError, as promptMetadataForError reads it to tell a fruitless search
    // from an empty friends list.
    isSearchEmpty = !text.isEmpty() && searchArray.isEmpty();
    searchBGView->setHidden(!searchArray.isEmpty());
    setError(isSearchEmpty ? ZQBusiness::emptyError() : Error());
    tableview->reloadData();
}

void ZQKXShareViewController::tapInBGView() {
    // Clearing the member first makes a second call, even one caused by the steps below, return at
    // once. The local reference keeps the header alive until the end.
    const auto header = std::exchange(searchMaskView, nullptr);
    if (!header) return;
    header->textfield->resignFirstResponder();
    header->removeFromSuperview();
    searchWithText({});
    // Must follow searchWithText, which shows this view whenever there are no matches, and so also
    // for the empty text.
    searchBGView->setHidden(true);
    inputBGView->setHidden(false);
    tableViewTopConstriant->setConstant(belowSearchBar);
    if (navigationController()) navigationController()->setNavigationBarHidden(false, false);
}

// The card

void ZQKXShareViewController::showCardFor(const Ref<ZQBookFriendModel>& bookFriend) {
    const auto info = refIn<ShareInfo>(params(*this)["shareInfo"]);
    UIWindow* window = view()->window();
    // An open card blocks a second one; without something to share or a window to lie on there is
    // none at all.
    if (!info || !window || cardOverlay) return;
    const auto card = ZQKXShareView::cardFor(info);
    card->sendBlock = [=, this](const QString&, const QVariantMap& content, const QString& comment,
                                ContentKind type) {
        sendShare({info, bookFriend, content, comment, type});
    };
    const auto overlay = make<ShareCardOverlay>(card, *window);
    window->addSubview(overlay);
    // The window owns the overlay. The page only watches it, and the pointer becomes null when the
    // overlay is deleted.
    cardOverlay = overlay.get();
}

void ZQKXShareViewController::cancelInShareView() {
    if (cardOverlay) cardOverlay->close();
}

void ZQKXShareViewController::sendShare(const FriendShareBusiness::Share& share) {
    if (share.to->imAccount.isEmpty()) return;
    // The button is off while a picture uploads, so a second tap cannot send the share twice.
    disableWhile(cardOverlay->card->sendBtn, FriendShareBusiness::prepare(share))
        .then(cardOverlay.data(), [this](const FriendShareBusiness::Share& prepared) {
            const AsyncTask<> sent = FriendShareBusiness::send(prepared);
            sent.tellUnlessTaken(tellFailure); // the page doesn't wait for it
            const bool isGift = prepared.moduleType == ContentKind::BookGift;
            // After a gift the chat opens right away, so the page goes without an animation that
            // would run into the next one.
            leave(!isGift);
            if (isGift) openChatWith(*prepared.to);
        });
}

// True only for the first page of a stack that was itself presented. A page pushed further up such
// a stack is popped, not dismissed.
bool ZQKXShareViewController::isPresented() {
    UINavigationController* stack = navigationController();
    return stack && stack->presentingViewController() && stack->viewControllers().first().get() == this;
}

void ZQKXShareViewController::leave(bool animated) {
    cancelInShareView();
    if (isPresented()) return dismissViewController(animated);
    UINavigationController* stack = navigationController();
    // Pops only while this page is on top; otherwise a late call would remove some other page.
    if (stack && stack->topViewController() == this) stack->popViewController(animated);
}

#include "moc_ZQKXShareViewController.cpp"
