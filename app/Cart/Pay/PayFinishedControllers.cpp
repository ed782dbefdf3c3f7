/*
 * Shows what was bought once a payment is over, for paper books and for e-books. The shared base
 * binds the result rows and handles their events; the subclasses decide where the button for the
 * purchase leads and what to do before a suggested book opens. The paper page loads its rows from
 * the order through the business.
 */
#include "app/Cart/Pay/PayFinishedControllers.h"

#include "app/Common/BuryPoint.h"
#include "app/Links/MyLists.h"
#include "app/Links/OrderPages.h"
#include "app/Shared/AlsoView/AlsoViewCellDataSource.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(PayFinishedController)
REGISTER_CLASS(EbookPayFinishedController)

Signal<CellViewModels> PayResultController::tableViewDataSourceSignal() {
    return cellViewModelsOf(business.get(), "payResultViewModels");
}

void PayResultController::buildData() {
    // The payment page hands over its own business; a page opened without one gets a new one here.
    if (!business) business = make<PayCenterBusiness>();
    CheckoutController::buildData();
    tableView->allowsSelection = false; // only buttons and books do something
}

void PayResultController::handleRowEvent(const ZQ50TableViewCellViewModel& row, const CellEvent& event) {
    const auto strip = refIn<AlsoViewCellDataSource>(row.model);
    // A row without a book strip holds buttons: event 0 goes to the book store, any other to the
    // purchase.
    if (!strip) return event.number == 0 ? ZQRoute::route().popToBookStore() : showWhatWasBought();
    const int index = event.parameters.fourth().toInt();
    // An index past the end gives null, so the hook is skipped. The hook runs before the book
    // opens.
    if (const auto book = strip->bookModels().value(index)) willOpenBook(*book, index);
    strip->openBookAtIndex(index);
}

// Paper books

Schemes PayFinishedController::schemes() const {
    return {{"order", {Scheme::Required, "id<PayableOrderExt>"}},
            {"business", {Scheme::Optional, "PayCenterBusiness"}}};
}

void PayFinishedController::buildUI() {
    PayResultController::buildUI();
    headerView->navigationBarBackgroundView = navigationBarBackground();
    // The bar starts out invisible over the header; there may be no bar background at all, hence
    // the check.
    if (UIView* background = navigationBarBackground()) background->setAlpha(0);
    headerView->setScrollView(tableView.get());
}

void PayFinishedController::loadData(const QVariant&) {
    if (payable()) showLoading(payCenterBusiness().getPayResult(*payable()));
}

void PayFinishedController::showWhatWasBought() {
    // The order page takes a single order ID, so several orders or packages lead to the list
    // instead.
    if (payable()->isMultiOrder() || payable()->isMultiPackage()) return MyLists::openPaperOrders();
    openPaperOrderPage(payable()->orderID());
}

// E-books

void EbookPayFinishedController::showWhatWasBought() { ZQRoute::route().popToBookShelf(); }

void EbookPayFinishedController::willOpenBook(const AlsoViewBookModel& book, int index) {
    // A paper book leaves the recorded point as it was; only an e-book sets its source and row.
    if (!book.isEBook()) return;
    BuryPointModelWrap& point = BuryPoint::modelWrap();
    point.setWay(BuryPoint::Way::Suggestion);
    point.setShowType(BuryPoint::ShowType::AlsoBought);
    point.showTypeID = QString();
    point.rowNum = index;
}

#include "moc_PayFinishedControllers.cpp"
