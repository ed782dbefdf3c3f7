/*
 * Loads a book, gathers what stands around it, and carries out the user's purchases and loans.
 * loadBookDetailWithSaleID ends in show, which sets viewModel and deeds; loadSideRows reads
 * viewModel and so must come after it. The side answers arrive independently: each is stored in
 * its member, and publishRows then builds the row list from whatever is there. Changes in
 * ownership, loans, stock or the cart go through updateStanding, which decides whether the book
 * can go into the cart and emits standingChanged.
 */
#include "app/BookStore/Detail/Page/BookDetailBusiness.h"

#include "app/BookStore/Detail/Page/BookDetailRows.h"
#include "app/Common/BuryPoint.h"
#include "app/Common/UserInfo.h"
#include "app/Common/ZQ50AppSettings.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Purchases/Cart/AddingToCart.h"
#include "app/Services/Purchases/Cart/CartObserverBusiness.h"
#include "app/Services/Purchases/Cart/Notifications.h"
#include "app/Services/Purchases/Notifications.h"
#include "app/ZQ50API/Bar/BarNotification.h"
#include "app/ZQ50API/Book/ObtainFreeMedia.h"
#include "app/ZQ50API/Wallet/Borrow.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Network/RawAnswer.h"
#include "platform/core/NotificationCenter.h"

BookDetailBusiness::BookDetailBusiness() {
    followBar();
    followCarts();
    NotificationCenter::shared().addObserver(
        this, BuyBookSuccessNotification, [this](const Notification& purchase) {
            // A purchase made elsewhere in the app counts too, if its list of ids has the e-book
            // on show.
            if (ebook() && purchase.userInfo["bookIDs"].toStringList().contains(productID())) noteBought();
        });
}

AsyncTask<> BookDetailBusiness::loadBookDetailWithSaleID(const QString& saleID, const QString& mediaID,
                                                         const QString& channelID, qint64 bookType,
                                                         const QString& orderSource) {
    if (bookType == MediaType::Paper)
        return askForContent(ZQ50API::loadPBookDetailWithProductID(saleID, channelID))
            .then(this, [this](const Ref<PaperBookDetailRequest>& answer) {
                return show(PaperBookModelViewModel::viewModelWithModel(answer->bookModel));
            });
    // Every type but paper takes this path, so bookType need not be exact for e-books.
    return askForContent(EbookModelViewModel::load(saleID, mediaID, channelID, orderSource))
        .then(this, [this](const Ref<EbookModelViewModel>& book) { return show(book); });
}

AsyncTask<> BookDetailBusiness::show(const Ref<BookViewModel>& book) {
    if (!book) {
        setError(emptyError());
        return AsyncTask<>::withError(error());
    }
    // When the book is loaded again, the new view model takes over the fold state, so that an
    // opened brief does not close.
    if (viewModel) book->isBriefUnfolded = viewModel->isBriefUnfolded;
    viewModel = book;
    // This count is provisional: loadBar replaces it when the book has a bar.
    viewModel->setReviewCount(book->book().reviewCount);
    followStar();
    updateStanding();
    publishRows();
    return AsyncTask<>::withValue({});
}

void BookDetailBusiness::followStar() {
    // The old subscription ends before deeds is replaced, so that a change to the earlier book's
    // star cannot be written into the new viewModel.
    star.cancel();
    deeds = Deeds::of(StoreUpType::media, productID());
    deeds->setIsStoreUp(viewModel->book().isStore);
    // The star is kept both in deeds and in the book's record. Changes are made to deeds, and this
    // callback copies them into the record.
    star = deeds->follow(this, [this](const Deeds& now) {
        viewModel->book().isStore = now.isStoreUp();
        emit standingChanged();
    });
}

void BookDetailBusiness::publishRows() { setModel(QVariant::fromValue(bookDetailRows(*this))); }

// Gives an empty text before a book is loaded. A paper book has its own productId besides bookId;
// stock, bar and cart go by the former, recommendations and the also-viewed list by the latter.
QString BookDetailBusiness::productID() const {
    if (paperBook()) return paperBook()->book().productId;
    return viewModel ? viewModel->bookId() : QString();
}

void BookDetailBusiness::loadSideRows() {
    // The cast makes both branches void, as loadStock returns a task and loadClickCount does not.
    paperBook() ? void(loadStock(UserInfo::sharedInstance().address)) : loadClickCount();
    loadRecommendations();
    loadBar();
    // The list is taken out before its source is replaced, and put into the new source before the
    // connection is made, so this step publishes nothing by itself.
    const auto shown = alsoViewed ? alsoViewed->bookModels() : QList<Ref<AlsoViewBookModel>>();
    alsoViewed = AlsoViewCellDataSource::initWithMediaID(viewModel->bookId());
    alsoViewed->setBookModels(shown); // until the new ones are there
    connect(alsoViewed.get(), &AlsoViewCellDataSource::bookModelsChanged, this,
            &BookDetailBusiness::publishRows);
}

void BookDetailBusiness::loadClickCount() {
    ask(RawAnswer::accepted(ZQ50API::fetchClickCountInfoWithMediaID(productID())), "clicks")
        .then(this, [this](const RawAnswer& answer) {
            if (!answer.data.contains("clickCnt")) return;
            const qint64 clicks = answer.data["clickCnt"].toLongLong();
            // exchange stores the new number and gives back the old one: 120 after 120 publishes
            // nothing, 121 after 120 does.
            if (std::exchange(viewModel->book().clickCnt, clicks) != clicks) publishRows();
        });
}

void BookDetailBusiness::loadRecommendations() {
    if (viewModel->bookId().isEmpty()) return;
    ask(ZQ50API::loadGetMediaRecmdWordsWithStart(0, 2, viewModel->bookId(), ""), "recommendations")
        .then(this, [this](const Ref<GetMediaRecmdWordsRequest>& answer) {
            recommendations = answer;
            // The editor's words come from the book's record and are added to the answer, so that
            // the rows find both in one place.
            recommendations->editorRecommend = viewModel->book().editorRecommend;
            publishRows();
        });
}

AsyncTask<> BookDetailBusiness::loadStock(const Ref<Address>& region) {
    const auto request = region
                             ? ZQ50API::getStockWithProductId(productID(), region->provinceId, region->cityId,
                                                              region->townId, region->quarterId)
                             : ZQ50API::getStockWithProductId(productID());
    return ask(request, "stock")
        .continueWith(this, [this, region](const AsyncTask<Ref<GetStockRequest>>& asked) {
            // A cancelled question is no failure: the row keeps its last state and offers no
            // reload.
            if (asked.isCancelled()) return;
            // The object is kept from one answer to the next, so the chosen count survives a
            // change of region. After a failure the previous answer stays as well.
            if (!stock) stock = StockViewModel::viewModelWithModel(nullptr);
            stock->hasAssociateBook = viewModel->hasAssociateBook();
            stock->needReload = !asked.succeeded();
            if (asked.succeeded()) {
                stock->model = asked.result();
                // Must follow the line above, since setAddress writes into the model and does
                // nothing without one. Without a region the address in the server's answer stands.
                if (region) stock->setAddress(addressWithAddress<AddressDetailForStock>(*region));
                // The lower bound is applied last and wins. A count of 5 with a max of 3 becomes
                // 3; with a max of 0 it becomes 1, and the empty stock shows in max alone.
                stock->count = std::max(stock->min(), std::min(stock->count, stock->max()));
            }
            // Comes after the stock is stored, because a paper book's place in the cart depends on
            // it.
            updateStanding();
            publishRows();
        });
}

AsyncTask<> BookDetailBusiness::loadBar() {
    return ask(ZQ50API::fetchBookBarPostListWithObjectID(productID()), "bar")
        .then(this, [this](const Ref<BarHotArticleRequest>& answer) {
            bar = answer;
            // A book without a bar has no barInfo and keeps the count from its own record.
            if (bar->barInfo) viewModel->setReviewCount(bar->barInfo->commentCount());
            publishRows();
        });
}

void BookDetailBusiness::followBar() {
    const auto changed = [this](const Notification& notification) {
        const auto* change = qobject_cast<BarNotificationModel*>(notification.object);
        if (!change || !bar) return;
        // A known bar is matched by its id. Without one the book's id is compared, which is how a
        // bar newly created for this book is noticed. Before the first bar answer all changes are
        // ignored.
        if (bar->barInfo ? change->barID == bar->barInfo->barId : change->bookID == productID()) loadBar();
    };
    for (const QString& name :
         {CreateBarSuccessNotification, JoinBarSuccessNotification, QuiteBarSuccessNotification,
          PublishPostSuccessNotification, PublishVotePostSuccessNotification})
        NotificationCenter::shared().addObserver(this, name, changed);
    NotificationCenter::shared().addObserver(this, DeletionNotification, [this](const Notification& news) {
        const auto* deleted = qobject_cast<Deeds*>(news.object);
        if (bar && deleted && deleted->type == StoreUpType::post) loadBar(); // which may be another one's
    });
}

void BookDetailBusiness::followCarts() {
    NotificationCenter& center = NotificationCenter::shared();
    connect(&CartObserverBusiness::observer(), &CartObserverBusiness::cartInfoChanged, this,
            &BookDetailBusiness::updateStanding);
    center.addObserver(this, DeleteBooksFromCartNotification, [this](const Notification&) {
        // The cart is asked for again only if it held this book; its answer then comes back
        // through cartInfoChanged.
        if (isInEbookCart()) CartObserverBusiness::observer().getCartBaseInfo();
    });
    center.addObserver(this, CartCollectFinishedNotification, [this](const Notification& collected) {
        if (!viewModel || !collected.userInfo["bookIDs"].toStringList().contains(productID())) return;
        // Set on deeds rather than on the record, so that the callback in followStar updates the
        // record and emits standingChanged. The test of viewModel covers deeds too, as show sets
        // both.
        deeds->setIsStoreUp(collected.userInfo["collect"].toBool());
    });
}

// False for a paper book, and for an e-book already bought even if the cart still lists it.
bool BookDetailBusiness::isInEbookCart() const {
    return ebook() && !ebook()->hasBought() &&
           CartObserverBusiness::observer().isExistInEbookCart(productID());
}

// An e-book must be for sale, not free, not owned and not in the cart yet. A paper book goes by
// the stock answer once there is one, and until then, or if the first question failed, by the
// count in its own record or its presale state.
void BookDetailBusiness::updateStanding() {
    if (!viewModel) return;
    if (const auto* book = ebook()) {
        const bool isForSale = book->book().pubEbook() && book->isAvailable() && !book->book().freeBook;
        viewModel->setCanAddToCart(isForSale && !book->hasBought() && !isInEbookCart());
    } else if (stock && stock->model) {
        viewModel->setCanAddToCart(stock->max() > 0);
    } else {
        viewModel->setCanAddToCart(paperBook()->book().stockQuantity > 0 || viewModel->isPreSale());
    }
    emit standingChanged();
}

Ref<ZQEBook> BookDetailBusiness::ebookForDownload(bool trial, bool borrow) const {
    return viewModel ? viewModel->ebookForDownload(trial, borrow) : nullptr;
}

Ref<ZQEBook> BookDetailBusiness::ebookForMonthlyPaymentDownload(bool asMonthly) const {
    return viewModel ? viewModel->ebookForMonthlyPaymentDownload(asMonthly) : nullptr;
}

QString BookDetailBusiness::withCount(const QString& productId) const {
    // Three copies of paper book 123 become "123.3"; before any stock is known the count is 1. An
    // e-book's id stays bare.
    return paperBook() ? QString("%1.%2").arg(productId).arg(stock ? stock->count : 1) : productId;
}

AsyncTask<> BookDetailBusiness::addToCart(const QString& channelID) {
    // The leading colons reach the free function, which this method's name would otherwise hide.
    return ::addToCart(*this, withCount(productID()), channelID, !paperBook());
}

AsyncTask<QString> BookDetailBusiness::buyAtOnce(const QString& channelID) {
    const auto append = [&] {
        return ZQ50API::appendCartWithProductIds(withCount(productID()), "", channelID, true, true,
                                                 BuryPoint::modelWrap().buryPointDict());
    };
    return sendOnce(*this, "cart", append).then(this, [](const auto& answer) { return answer->cartId; });
}

AsyncTask<> BookDetailBusiness::borrow() {
    return sendOnce(*this, "borrow", [&] { return ZQ50API::borrowEbookWithMedia(productID()); })
        .then(this, [this](const Ref<BorrowEbookRequest>& loan) {
            // The start and the server's date come from the answer, the length of the loan from
            // the book's record. This needs an e-book on show, since ebook() is null for a paper
            // one.
            noteLoan(loan->createDate, ebook()->book().borrowDuration, loan->serverDate);
        });
}

AsyncTask<> BookDetailBusiness::obtainFree() {
    // A free e-book counts as bought once the server has agreed, so it takes the same path as a
    // purchase.
    return sendOnce(*this, "obtain", [&] { return ZQ50API::obtainFreeMediaWithID(productID()); })
        .then(this, [this](const auto&) { noteBought(); });
}

// Callers must make sure that an e-book is on show. The record is updated first, because
// updateStanding reads hasBought.
void BookDetailBusiness::noteBought() {
    ebook()->updateBookModel();
    updateStanding();
}

void BookDetailBusiness::noteLoan(quint64 start, quint64 duration, quint64 serverDate) {
    ebook()->book().systemDate = serverDate;
    ebook()->updateBookModelBorrrowInfo(start, duration);
    updateStanding();
}

#include "moc_BookDetailBusiness.cpp"
