/*
 * Runs the page of one book: loads its record through the business object, turns taps into
 * navigation, cart, bar or reading actions, and keeps the buttons in step with the shelf. Loading
 * has two stages, the book first and the side rows after it. Events from the table enter at
 * handleTableCellEvent, which forwards a cell's own event to its handler slot or gives a selected
 * row to rowTapped. Changes of login, shelf, offer or rating arrive through the observers set up
 * in buildData and lead to a reload or just to a refresh of the buttons.
 */
#include "app/BookStore/Detail/Page/BookDetailController.h"

#include "app/BookStore/Catalog/CatalogControllers.h"
#include "app/BookStore/Detail/Page/EditorRecommendController.h"
#include "app/Common/SignInFirst.h"
#include "app/Common/UserInfo.h"
#include "app/Common/ZQStoreUpBusiness.h"
#include "app/Links/BarPages.h"
#include "app/Links/BookPages.h"
#include "app/Links/ChannelPages.h"
#include "app/Links/OrderPages.h"
#include "app/Links/SearchPage.h"
#include "app/Services/Library/Notifications.h"
#include "app/Services/Posting/BarPubishPostBusiness.h"
#include "app/Services/Purchases/Cart/CartObserverBusiness.h"
#include "app/Services/Purchases/Notifications.h"
#include "app/Shared/Posts/PostRows.h"
#include "app/Shared/Sharing/SharePopupController.h"
#include "app/ZQ50UI/Widgets/PictureViewer.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQBadgeBarButtonItem.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Category/UIView/GestureSignal.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/UserDefaults.h"
#include "platform/ui/UINavigationItem.h"

REGISTER_CLASS(BookDetailController)

namespace {
void openArticle(const Result& words) {
    openArticlePage(
        {.source = TargetSource::Kind(words.digestType), .id = words.digestId, .channelId = words.channelId});
}

// Shows a plain text on a pushed page. The look is a nib name for the same controller, so the
// paper extract and the editors' recommendation share one class and differ in layout.
void openText(const QString& text, const QString& look = {}) {
    const auto page = make<EditorRecommendController>();
    page->setNibName(look);
    page->recommendText = text;
    ZQRoute::route().pushView(page);
}
}

// The keys are spelled like the fields declared in the header, so rename both together.
Schemes BookDetailController::schemes() const {
    return {{"saleOrProductID", {Scheme::Required, "NSString"}},
            {"mediaID", {Scheme::Required, "NSString"}},
            {"bookType", {Scheme::Required, "NSInteger"}},
            {"channelID", {Scheme::Optional, "NSString"}},
            {"bookModel", {Scheme::Optional, "id"}},
            {"orderSource", {Scheme::Optional, "NSString"}}};
}

// Hands over the business before the base class builds its own data, then subscribes to whatever
// can make the page stale. What changes just the buttons calls showStanding, which sends no
// request; what changes the record itself loads again.
void BookDetailController::buildData() {
    business = detail;
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    proxy->estimatedHeight = 80;
    proxy->showsWholeLists = true;
    connect(detail.get(), &BookDetailBusiness::standingChanged, this, &BookDetailController::showStanding);
    connect(ebookActions.get(), &EbookActions::shelfChanged, this, &BookDetailController::showStanding);
    NotificationCenter::shared().addObserver(this, BookShelfRefresh,
                                             [this](const Notification&) { showStanding(); });
    NotificationCenter::shared().addObserver(
        this, OfferOutdatedNotification, [this](const Notification& refused) {
            // The notification names a list of books, so a page whose product is not among them
            // does not reload.
            if (refused.userInfo["bookIDs"].toStringList().contains(detail->productID())) loadData({});
        });
    NotificationCenter::shared().addObserver(this, BookRatedNotification, [this](const Notification& rating) {
        if (rating.userInfo["bookID"] == detail->productID()) loadSilently(); // the stars are everybody's
    });
    for (const QString& change : {UserDidLoginNotification, UserDidLogoutNotification})
        NotificationCenter::shared().addObserver(this, change, [this](const Notification&) { loadData({}); });
}

void BookDetailController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    const auto cart = ZQBadgeBarButtonItem::itemWithImage(UIImage::imageNamed("cart_left"),
                                                          CartObserverBusiness::observer().badgeSignal());
    cart->view()->accessibilityLabel = "购物车";
    // The tap is caught on the item's own view. The paper book is read at the moment of the tap,
    // so it is the one loaded by then.
    tapGestureSignal(cart->view().get()).subscribe(this, [this](auto) { openCartPage(detail->paperBook()); });
    navigationItem()->setRightBarButtonItem(cart);
    // The first load starts after the base class has built its views.
    loadData({});
}

void BookDetailController::viewWillAppear(bool animated) {
    ZQTableContentWithProxyViewController::viewWillAppear(animated);
    showStanding(); // the reader may have changed the shelf
}

// Asks for the book with the page's link parameters. The side rows are requested once the book has
// arrived, and the loading display covers the whole chain.
void BookDetailController::loadData(const QVariant&) {
    showLoading(detail->loadBookDetailWithSaleID(saleOrProductID, mediaID, channelID, bookType, orderSource)
                    .then(this, [this](Nothing) { detail->loadSideRows(); }));
}

// Just an empty result gets the page's own picture and words; other codes return empty metadata.
ZQPromptMetadata BookDetailController::promptMetadataForError(int code) {
    if (code != emptyResult) return {};
    return {"blank_404", "没有找到这本书", refreshAnswer()};
}

// Refreshes the toolbar and the buttons of the visible cells from the current state, without
// publishing the rows again. It may be called before the first load has ended, for instance from
// viewWillAppear, and then returns early because book() needs a view model.
void BookDetailController::showStanding() {
    if (!detail->viewModel) return;
    toolbar->show(book(), detail->isInEbookCart());
    for (UITableViewCell* cell : tableView->visibleCells())
        if (auto* buttons = qobject_cast<StateButtonsCell*>(cell)) buttons->updateButtons();
}

// Post rows get the first chance at an event. Of the rest, a selection goes to rowTapped, and any
// other event number goes to the handler slots of this class.
void BookDetailController::handleTableCellEvent(const CellEvent& event) {
    if (handlePostRowEvent(event)) return;
    if (event.number != CellEvent::Selected) return event.dispatchTo(*this);
    if (const auto row = proxy->viewModelAtIndexPath(event.indexPath)) rowTapped(*row);
}

// Chooses the action by the row's nib, not by its reuse identifier, so "AddressCell-Presale" is
// handled as "AddressCell". The names must match those used in bookDetailRows; a row whose nib is
// not listed here does nothing.
void BookDetailController::rowTapped(const ZQ50TableViewCellViewModel& row) {
    const QString& kind = row.nib;
    // A stock answer that needs reloading is asked for again with the stored address; otherwise
    // the tap lets the reader choose another region.
    if (kind == "AddressCell") return detail->stock->needReload ? reloadStock() : pickRegion();
    if (kind == "PaperBookCell") return openOtherEdition();
    if (kind == "BookCatalogLinkCell") return openCatalog();
    if (kind == "RecommendWordsCell") return openArticle(*refIn<Result>(row.model));
    if (kind == "CheckVipChannelCell")
        return openChannelPage(UserDefaults::standard().string("MonthlyChannelId"));
    if (kind == "EditorRecommendCell") return openText(book().book().editorRecommend);
    // Posts are recognised by the type of their model instead of a nib name. The jump row carries
    // the bar's model, so it passes this test and is matched by name below.
    if (const auto post = refIn<BarPostListModel>(row.model))
        return openPostPage({.id = post->mediaDigestId, .kind = post->type});
    if (kind == "BookBarJumpCell")
        return openBarPage({.barId = detail->bar->barInfo->barId,
                            .bookId = detail->productID(),
                            .name = detail->bar->barInfo->barName});
    if (kind != "BookBriefCell") return;
    // Folding is kept in the view model, so the rows must be published again to show it.
    book().isBriefUnfolded = !book().isBriefUnfolded;
    detail->publishRows();
}

void BookDetailController::handleBookDetailHeaderCellEvent(BookDetailHeaderCell* cell, const NSIndexPath&,
                                                           int event, UIView* sender) {
    switch (event) {
    case BookDetailHeaderCell::ViewEbook:
        return openOtherEdition();
    case BookDetailHeaderCell::Author:
        return openSearchPage({.from = SearchEntry::WithWord, .word = book().author()});
    case BookDetailHeaderCell::Cover:
        return PictureViewer::showPictures({book().book().coverPic}, 0, *cell->coverView->coverView);
    default:
        // The remaining events are reading or buying buttons. The sender is turned into the
        // button's name, which goes along with a download that it starts.
        ebookActions->perform(event, cell->nameOfButton(sender), channelID);
    }
}

// Any event but AddToCart asks for a sample of the text. The paper book's own extract is
// preferred; if it is empty, the trial of the e-book is read instead, marked as started from the
// paper book.
void BookDetailController::handlePaperBookBuyCellEvent(PaperBookBuyCell*, const NSIndexPath&, int event,
                                                       UIView*) {
    if (event == BDHButtonState::AddToCart) return addToCart();
    const QString extract = detail->paperBook()->extract();
    if (extract.isEmpty()) return ebookActions->readTrial(StartedBy::PaperTrial);
    openText(extract, "PaperBookExtractController");
}

void BookDetailController::handleBookCountCellEvent(BookCountCell* cell, const NSIndexPath&, int, UIView*) {
    // The number is kept in the stock object, which is also the model of the count row.
    detail->stock->count = cell->stepper->value();
}

// One handler serves both empty rows: with a bar but no posts the event is Post, and any other
// event leads to creating a bar for this product. Creating needs a signed-in reader.
void BookDetailController::handleBookBarEmptyCellEvent(BookBarEmptyCell*, const NSIndexPath&, int event,
                                                       UIView*) {
    if (event == BookBarEmptyCell::Post) return writePost();
    if (isSignedInOrLogIn()) openBarCreation(detail->productID());
}

void BookDetailController::handleBookBarMemberCountCellEvent(BookBarMemberCountCell*, const NSIndexPath&, int,
                                                             UIView*) {
    openMembersPage(detail->bar->barInfo->barId);
}

void BookDetailController::handleAlsoViewCellEvent(AlsoViewCell*, const NSIndexPath&, int, UIView*,
                                                   const Tuple& parameters) {
    // The index of the tapped book is the fourth value of the tuple.
    detail->alsoViewed->openBookAtIndex(parameters.fourth().toInt());
}

// Switches between the paper and the electronic edition, keeping the channel and order source.
// From a paper book the link carries the e-book's sale and media ids; otherwise it is marked as
// Paper and carries the paper product id.
void BookDetailController::openOtherEdition() {
    BookLink edition{.channelId = channelID, .orderSource = orderSource};
    if (const auto* paper = detail->paperBook()) {
        edition.saleId = paper->book().ebookSaleId;
        edition.mediaId = paper->book().ebookMediaId;
    } else {
        edition.kind = MediaType::Paper;
        edition.productId = detail->ebook()->book().paperMediaProductId;
    }
    openBookPage(edition);
}

// A paper book's catalog is already in the loaded record and is handed over as it is. For other
// books the page receives id, type and ownership. The shared lambda fills in title and author
// before pushing, so both kinds of page are complete when they appear.
void BookDetailController::openCatalog() {
    const auto push = [this](CatalogController* page) {
        page->bookName = book().title();
        page->author = book().author();
        ZQRoute::route().pushView(page);
    };
    if (detail->paperBook()) {
        const auto page = make<PaperBookCatalogController>();
        page->catalog = book().book().catalog;
        return push(page.get());
    }
    const auto page = make<BookCatalogController>();
    page->bookID = book().bookId();
    page->bookType = int(book().mediaType());
    page->isOwned = detail->ebook()->hasBought();
    push(page.get());
}

void BookDetailController::pickRegion() {
    ::pickRegion({.title = "配送至"}).then(this, [this](const QList<Ref<Regions>>& regions) {
        // An empty choice leaves the address and the stock as they were.
        if (regions.isEmpty()) return;
        const Ref<Address> region = addressWithAddress(*addressWithRegions(regions));
        // The address is stored before the stock is requested, so a later reloadStock asks about
        // the same region.
        UserInfo::sharedInstance().setAddress(region);
        showLoadingWhile(this, detail->loadStock(region));
    });
}

void BookDetailController::reloadStock() {
    showLoadingWhile(this, detail->loadStock(UserInfo::sharedInstance().address));
}

// Needs a bar: barInfo is dereferenced once the reader is signed in.
void BookDetailController::writePost() {
    if (isSignedInOrLogIn()) ::writePost(detail->bar->barInfo->barId, detail->productID());
}

// Toggles the collected state for a signed-in reader. The message follows the state reported back,
// not the one assumed at the tap.
void BookDetailController::collect() {
    if (!isSignedInOrLogIn()) return;
    ZQStoreUpBusiness::toggle(detail->deeds, [](bool isCollected) {
        ZQHUD::alertWithMessage(isCollected ? "收藏成功" : "已取消收藏");
    });
}

void BookDetailController::share() {
    const auto info = make<ShareInfo>();
    info->moduleType = ContentKind::Book;
    info->title = book().title();
    info->summary = book().brief();
    info->imageURL = book().book().coverPic;
    info->routeInfo->mediaID = detail->productID();
    // An e-book is shared by its sale id, a paper book by its product id, so the same route
    // parameter holds different kinds of id. The bookType set below tells them apart.
    info->routeInfo->saleOrProductID = detail->ebook() ? detail->ebook()->saleId() : detail->productID();
    info->routeInfo->bookType = book().mediaType();
    SharePopupController::shareController().shareWithInfo(info, this);
}

void BookDetailController::addToCart() {
    const auto adding = showLoadingWhile(this, detail->addToCart(channelID));
    keepWhile(this, adding).then(this, [](Nothing) { ZQHUD::alertWithMessage("商品已加入购物车"); });
}

// Goes straight to the order page with the cart id that the purchase request returns. The sign-in
// check comes first, so no request is sent for a guest.
void BookDetailController::buyAtOnce() {
    if (!isSignedInOrLogIn()) return;
    showLoadingWhile(this, detail->buyAtOnce(channelID)).then(this, [](const QString& cartID) {
        openOrderPage(cartID);
    });
}

#include "moc_BookDetailController.cpp"
