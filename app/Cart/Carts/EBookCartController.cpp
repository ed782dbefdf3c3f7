/*
 * Runs the e-book cart page: taps change is_checked on the cart's books, the business recounts,
 * and the new cartModel comes back to fill the footers. Paying, deleting and collecting each work
 * on a list of the checked books taken at the start, then wait for the server. A purchase goes on
 * to downloads and to removing the books from the cart. Ending edit mode saves the current marks
 * as the checks for payment, so code that doesn't want this calls showKeptEBookChecks first.
 */
#include "app/Cart/Carts/EBookCartController.h"

#include "app/Cart/Cells/EBookCartCells.h"
#include "app/Cart/Pay/PayFinishedControllers.h"
#include "app/Common/BuryPoint.h"
#include "app/Links/BookPages.h"
#include "app/Links/WebPage.h"
#include "app/Services/Library/Download/ZQDownloadHandler.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Purchases/Cart/Notifications.h"
#include "app/Services/Purchases/IapManager.h"
#include "app/Services/Purchases/Notifications.h"
#include "app/Services/WebPages/WebAddress.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/Log.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(EBookCartController)

namespace {
QStringList mediaIdsOf(const QList<Ref<Products>>& books) {
    QStringList ids;
    for (const Ref<Products>& book : books)
        ids << book->mediaId;
    return ids;
}

QList<IapManager::Product> productsOf(const QList<Ref<Products>>& books) {
    QList<IapManager::Product> products;
    for (const Ref<Products>& book : books)
        products << IapManager::Product{book->mediaId, book->title(), book->author(), book->imageURL(),
                                        book->priceValue()};
    return products;
}

Ref<ZQEBook> ebookForDownload(const Products& product) {
    // A book already on the shelf is used as it is, with only its type changed; the other fields
    // are filled just for a new one.
    Ref<ZQEBook> book = ZQShelfInterface::eBookFromShelf(product.bookId());
    if (!book) {
        book = make<ZQEBook>();
        book->bookId = product.bookId();
        book->saleId = product.saleId;
        book->name = product.title();
        book->cover = product.imageURL();
        book->author = product.author();
        book->categoryId = ZQShelfInterface::categoryIdForCategory(product.categorys);
    }
    book->type = ZQEBook::Bought;
    return book;
}

void pushToShowMoreFullPromotionBooksWithPromotionInfo(const PromotionModel& promotion) {
    // Without a columnCode there is no topic page to build, so the store opens instead.
    if (promotion.columnCode.isEmpty()) return ZQRoute::route().popToBookStore();
    const QString address = WebAddress::topicPage(promotion.columnCode);
    LogInfo("Jump The HTML Page: %1", address);
    openWebPage({.title = promotion.shortName, .address = address});
}
}

void EBookCartController::buildData() {
    CartContentController::buildData();
    mayLoadSilently = true; // books may have been paid for though the answer was lost
    followError("ebookCartError");
    reloadOn({BuyBookSuccessNotification, DeleteBooksFromCartNotification, OfferOutdatedNotification});
    observe(cart.get(), "cartModel", this, [this](const QVariant& totals) {
        showTotals(totals, cart->cartModel()->allSelected);
        seleckAllControlInEditModel->setChecked(cart->cartModel()->allSelected);
    });
    // Both boxes lead to the same selectAll, and cartModel then sets both, so they agree when the
    // footers swap.
    for (const Ref<ZQCheckbox>& box : {seleckAllControl, seleckAllControlInEditModel})
        box->switchSignal().subscribe(this, [this](bool checked) { selectAll(checked); });
}

void EBookCartController::loadData(const QVariant&) { showLoading(cart->loadShoppingCart()); }

// A cart above may have changed them.
void EBookCartController::viewWillAppear(bool animated) {
    CartContentController::viewWillAppear(animated);
    // Skipped while editing, as it would replace the marks with the saved checks.
    if (!editing() && !cart->products.isEmpty()) cart->showKeptEBookChecks();
}

void EBookCartController::setEditing(const bool& editing) {
    CartContentController::setEditing(editing);
    // Has to come before takeEBookChecks, which saves only outside edit mode. Entering doesn't
    // clear the checks, so they become the first marks.
    cart->isEditingMode = editing;
    cart->takeEBookChecks();
}

void EBookCartController::handleTableCellEvent(const CellEvent& event) {
    const auto row = proxy->viewModelAtIndexPath(event.indexPath);
    if (!row) return;
    const bool isOnMark = event.number == CheckedCartCell::MarkTapped;
    // Rows are told apart by model: a section, a book, or else the promotion itself. A section
    // tapped beside its mark falls through to the promotion's page.
    const auto section = refIn<EBookCartSection>(row->model);
    if (section && isOnMark) return selectAllFullPromotionEBook(!section->is_checked());
    const auto book = refIn<Products>(row->model);
    // The promotion isn't null here, since rows without a book are built only when there is one.
    if (!book) return pushToShowMoreFullPromotionBooksWithPromotionInfo(*cart->headAndFootPromotionModel);
    if (isOnMark) {
        if (book->isOffSale && !editing()) ZQHUD::alertWithMessage("这本书已经下架");
        // Outside edit mode an off-sale book is checked for a moment only, as takeEBookChecks
        // unchecks it again.
        book->setIs_checked(!book->is_checked());
        return cart->takeEBookChecks();
    }
    BuryPoint::modelWrap().setShowType(BuryPoint::ShowType::EbookCart);
    BuryPoint::modelWrap().showTypeID = "list";
    openBookPage({.mediaId = book->mediaId});
}

void EBookCartController::selectAll(bool checked) {
    // Off-sale books are checked too; outside edit mode takeEBookChecks takes that back, while in
    // edit mode it stays so they can be deleted.
    for (const Ref<Products>& book : cart->products)
        book->setIs_checked(checked);
    cart->takeEBookChecks();
}

void EBookCartController::selectAllFullPromotionEBook(bool checked) {
    for (const Ref<Products>& book : cart->products)
        if (book->isPromotion) book->setIs_checked(checked);
    cart->takeEBookChecks();
}

void EBookCartController::pay() {
    // The same list goes to the purchase, the downloads and the removal, so a check changed
    // meanwhile doesn't alter them.
    const QList<Ref<Products>> books = cart->checkedEBooks();
    if (!isAnySelected(books.size())) return;
    BuryPoint::modelWrap().tradeType = BuryPoint::TradeType::Cart;
    const auto purchase =
        keepWhile(this, IapManager::defaultIapManager().buyBookWithProduct(productsOf(books)));
    // Keeps pay from being tapped again while the purchase runs; the next step lifts this on
    // success and on failure alike.
    view()->setUserInteractionEnabled(false);
    purchase.continueWith(this,
                          [this](const IapManager::Result&) { view()->setUserInteractionEnabled(true); });
    purchase.then(this, [books](const IapManager::Purchase&) {
        for (const Ref<Products>& book : books)
            ZQShelfInterface::downloadBookWithEbook(ebookForDownload(*book));
    });
    // The steps hang on purchase one by one and not on each other, so a failure reaches this one
    // while the success steps are passed over.
    purchase.continueWith(
        this, [](const IapManager::Result& ended) { IapManager::tellRefusal(ended.takeError()); });
    purchase.then(this, [=, this](const IapManager::Purchase& done) { finishPaying(books, done.answer); });
}

void EBookCartController::finishPaying(const QList<Ref<Products>>& books,
                                       const Ref<PurchaseRequest>& purchase) {
    // The result page is pushed only over a page still on screen; otherwise a short message tells
    // of the purchase.
    if (isOnScreen()) {
        const auto result = make<EbookPayFinishedController>();
        result->puechaseInfo = purchase;
        ZQRoute::route().pushView(result);
    } else {
        ZQHUD::alertWithMessage("购买成功");
    }
    // Done in both cases; the deletion is then announced and the carts reload.
    removeFromCart(mediaIdsOf(books));
}

AsyncTask<> EBookCartController::removeFromCart(const QStringList& mediaIds) {
    return showLoadingWhile(this, cart->deleteShoppingCart(mediaIds));
}

void EBookCartController::deleteSelected() {
    // Fixed before the question is shown, so the answer applies to what was marked then.
    const QStringList ids = mediaIdsOf(cart->checkedEBooks());
    if (!isAnySelected(ids.size())) return;
    askBeforeDeleting([=, this] {
        removeFromCart(ids).then(this, [this](Nothing) {
            // Must come before setEditing(false), which would save the marks as checks. If a, b
            // and c were to be paid and only a was marked to delete, b and c would end up
            // unchecked.
            cart->showKeptEBookChecks();
            setEditing(false);
        });
    });
}

void EBookCartController::collectSelected() {
    const QStringList ids = mediaIdsOf(cart->checkedEBooks());
    if (!isAnySelected(ids.size())) return;
    // If the request fails, the page stays in edit mode with its marks.
    showLoadingWhile(this, cart->motifyCollect(ids, true)).then(this, [=, this](Nothing) {
        // Puts the checks for payment back before finishCollecting ends edit mode and saves them.
        cart->showKeptEBookChecks();
        finishCollecting(ids);
    });
}

#include "moc_EBookCartController.cpp"
