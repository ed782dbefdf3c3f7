/*
 * Shows the paper cart and turns taps on it into requests, mostly followed by a fresh load. Checks
 * and counts change the model first, then go out through beforeSettling, which gathers them in
 * changesUnderWay; settle waits for that before it compares the cart with the server's and opens
 * the order. Edit mode has its own selection, which deleting and collecting use. Counts still
 * waiting in the steppers have to be sent before a load, a change to edit mode, an order or
 * leaving the page.
 */
#include "app/Cart/Carts/PaperCartController.h"

#include "app/Cart/Cells/PaperBookCartCell.h"
#include "app/Common/BuryPoint.h"
#include "app/Common/SignInFirst.h"
#include "app/Links/BookPages.h"
#include "app/Links/OrderPages.h"
#include "app/Services/Purchases/Cart/CartObserverBusiness.h"
#include "app/Services/Purchases/Cart/Notifications.h"
#include "app/ZQ50API/Cart/CartActions.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Controller/SMPXViewController.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/ui/UINavigationController.h"

REGISTER_CLASS(PaperCartController)

namespace {
void tellWhy(const Error& error, const QString& otherwise) {
    ZQHUD::alertWithMessage(error.message.isEmpty() ? otherwise : error.message);
}
}

void PaperCartController::buildData() {
    CartContentController::buildData();
    followError("pbookCartError");
    reloadOn({CartSubmitSuccessNotification, PaperCartChangeNotification});
    observe(cart.get(), "pbookCartModel", this,
            [this](const QVariant& footer) { showTotals(footer, cart->pbookCartModel()->allItemSelected); });
    connect(cart.get(), &CartBusiness::pbookEditViewModelChanged, this,
            [this] { seleckAllControlInEditModel->setChecked(cart->pbookEditViewModel().allItemsSelected); });
    seleckAllControl->switchSignal().subscribe(this, [this](bool checked) { selectAll(checked); });
    seleckAllControlInEditModel->switchSignal().subscribe(
        this, [this](bool marked) { cart->selectAllBookInEditMode(marked); });
}

void PaperCartController::loadData(const QVariant&) {
    sendWaitingCounts();
    showLoading(cart->loadCart().then(this, [this](Nothing) {
        // Set anew by each load that ends here, so after a load that leaves an error noteSeen does
        // nothing until a later one succeeds.
        isLoaded = !cart->pbookCartError();
        if (isInFront()) noteSeen();
    }));
}

// Also while it slides in, but not while it only waits beside the e-books.
bool PaperCartController::isInFront() {
    // Climbs from this page through its parents until it meets the top of the navigation stack. A
    // pager on the way that shows another page ends the search with false, and so does a page
    // outside any stack.
    const UINavigationController* stack = navigationController();
    for (UIViewController* around = this; stack && around; around = around->parentViewController()) {
        if (stack->topViewController() == around) return true;
        const auto* pages = qobject_cast<SMPXViewController*>(around->parentViewController());
        if (pages && pages->currentController() != around) return false;
    }
    return false;
}

void PaperCartController::noteSeen() {
    if (isLoaded) ZQ50API::cartWasSeen();
}

void PaperCartController::viewWillDisappear(bool animated) {
    CartContentController::viewWillDisappear(animated);
    sendWaitingCounts();
}

void PaperCartController::setEditing(const bool& editing) {
    if (!this->editing()) sendWaitingCounts(); // edit mode takes none
    CartContentController::setEditing(editing);
    cart->openEditModel(editing);
}

void PaperCartController::handleTableCellEvent(const CellEvent& event) {
    // A row may have been scrolled away before its count is told.
    if (const auto stepper = refIn<TextStepper>(event.sender))
        return changeCount(refIn<Product>(static_cast<PaperBookCartCell&>(*event.cell).model()), *stepper);
    const auto row = proxy->viewModelAtIndexPath(event.indexPath);
    if (!row || row->model.isNull()) return;
    const auto product = refIn<Product>(row->model);
    // Rows that hold no product are gifts or their headers, and both lead to the choice of a gift.
    if (!product) return offerGiftsAbove(event.indexPath.row);
    switch (event.number) {
    case PaperBookCartCell::MarkTapped:
        return toggle(product);
    default:
        return openBookPage({.productId = product->product_id, .kind = MediaType::Paper});
    }
}

void PaperCartController::toggle(const Ref<Product>& product) {
    const bool checked = !product->is_checked();
    product->setIs_checked(checked);
    // In edit mode a mark is only a local selection, so nothing is sent.
    if (editing()) return cart->updateSelectedItemInEditMode();
    beforeSettling(cart->selectItem(product->item_id, checked))
        .continueWith(this, [=, this](const AsyncTask<>& change) {
            if (change.succeeded()) return loadData({});
            // The user may have entered edit mode while the request was under way. The mark on
            // show then belongs to edit mode, so the refused check is taken back in
            // selectedInNormalModel instead.
            if (editing())
                product->selectedInNormalModel = !checked;
            else
                product->setIs_checked(!checked);
            cart->checkItemCheckedStatus();
            if (change.error().code != URLError::Cancelled) tellRefusal(change.takeError());
        });
}

void PaperCartController::selectAll(bool checked) {
    // Runs after failure as well as success: the control for all is worked out again from the
    // items, and the load brings back what the server holds.
    showLoadingWhile(this, cart->selectAllItem(checked)).continueWith(this, [this](const AsyncTask<>&) {
        cart->checkItemCheckedStatus();
        loadData({});
    });
}

void PaperCartController::changeCount(const Ref<Product>& product, TextStepper& stepper) {
    // A count that arrives during edit mode is dropped, and the stepper goes back to the model's
    // count.
    if (editing()) return stepper.setValue(product->item_count);
    // The model takes the new count at once and the old one is kept for a refusal: going from 2 to
    // 3 leaves before at 2. An unchanged count sends nothing.
    const qint64 before = std::exchange(product->item_count, stepper.value());
    if (before == product->item_count) return;
    keepWhile(this, beforeSettling(cart->modifyItem(product->item_id, product->item_count)))
        .continueWith(this, [=, this](const AsyncTask<>& change) {
            if (change.succeeded()) {
                CartObserverBusiness::observer().getCartBaseInfo();
                loadData({});
            } else if (change.error().code != URLError::Cancelled) {
                product->item_count = before;
                // The stepper still shows the refused count, so the rows are drawn again from the
                // model.
                tableView->reloadData();
                tellRefusal(change.takeError());
            }
        });
}

void PaperCartController::tellRefusal(const Error& refusal) {
    tellWhy(refusal, "更新购物车失败");
    cart->loadCart(); // another phone may have changed it, or this request, whose answer was lost
}

// A stepper tells of its count only after a pause: too late for new rows, for an order, or for somebody who
// leaves.
void PaperCartController::sendWaitingCounts() {
    // Only visible cells are asked here; a cell that gets another model sends its waiting count
    // itself, in PaperBookCartCell::setModel.
    for (UITableViewCell* visible : tableView->visibleCells()) {
        auto* cell = qobject_cast<PaperBookCartCell*>(visible);
        if (cell && cell->stepperControl) cell->stepperControl->sendScheduledEvent();
    }
}

// Makes settle wait for the change. Each call replaces changesUnderWay with a task that ends after
// the former one and this change, whether they succeed or fail: after changes A and B it waits for
// A, then for B. The change is already under way and is returned as it came, so the caller gets
// its own result without waiting for the others.
AsyncTask<> PaperCartController::beforeSettling(const AsyncTask<>& change) {
    changesUnderWay = changesUnderWay.continueWith(nullptr, [change](const AsyncTask<>&) { return change; });
    return change;
}

// For the header of a block, or one of its gifts.
void PaperCartController::offerGiftsAbove(int row) {
    Ref<ExchangeGiftHeaderCellViewModel> offer;
    // The search begins at the tapped row, so a header finds itself. For a gift in row 5 under a
    // header in row 3 it looks at 5, 4 and 3.
    for (; !offer && row >= 0; --row)
        offer = refIn<ExchangeGiftHeaderCellViewModel>(proxy->cellViewModels[row]->model);
    if (!offer) return;
    pickGift(offer->promotion->gift_list).then(this, [this, offer](const Ref<Gift>& gift) {
        swapGift(*offer, gift);
    });
}

void PaperCartController::swapGift(const ExchangeGiftHeaderCellViewModel& offer, const Ref<Gift>& newGift) {
    const QList<Ref<Gift>>& gifts = offer.promotion->gift_list;
    const auto selected = std::ranges::find_if(gifts, [](const auto& gift) { return gift->selected(); });
    const Ref<Gift> oldGift = selected == gifts.end() ? Ref<Gift>() : *selected;
    // Also holds when both are null: choosing none where none was chosen sends nothing.
    if (newGift == oldGift) return;
    const AsyncTask<> swap =
        cart->exchangeGift(oldGift ? oldGift->item_giftid : QString(), newGift ? newGift->gift_id : QString(),
                           offer.product->item_id, offer.promotion->promotion_id);
    showLoadingWhile(this, swap).continueWith(this, [this](const AsyncTask<>&) { loadData({}); });
}

// Settles in a fixed order: send the waiting counts, wait for all changes, load the cart to see
// whether it is still as shown, then balance it. The counts have to go first, because changeCount
// adds their requests to changesUnderWay, which is read just below.
void PaperCartController::settle() {
    if (!isAnySelected(cart->pbookCartModel()->selectItemsCount()) || !isSignedInOrLogIn()) return;
    BuryPoint::modelWrap().tradeType = BuryPoint::TradeType::Cart;
    sendWaitingCounts();
    // Noted before the load, so that openOrder can tell which gifts have gone since.
    const QStringList gifts = cart->giftsToOrder();
    const AsyncTask<> settling =
        changesUnderWay.continueWith(this, [this](const AsyncTask<>&) { return cart->loadToSettle(); })
            .then(this, [this](bool isAsShown) {
                if (isAsShown) return cart->balance();
                ZQHUD::alertWithMessage("购物车有变化，请核对后再结算");
                // Cancelling ends the chain here: the user has been told, and no order page opens.
                return AsyncTask<>::cancelled();
            });
    coverScreenWhile(this, settling).then(this, [this, gifts](Nothing) {
        if (isOnScreen()) openOrder(gifts); // else it is being left
    });
}

// An order has no place for a gift that has sold out since the cart was loaded.
void PaperCartController::openOrder(QStringList gifts) {
    const Block open = [this] { openOrderPage(cart->pbookCartID, cart); };
    // What is left are the gifts that were expected but can no longer be ordered: with A and B
    // before and only A now, B remains and is named in the question.
    for (const QString& gift : cart->giftsToOrder())
        gifts.removeOne(gift);
    if (gifts.isEmpty()) return open();
    askInAlert(this, "《" + gifts.join("》《") + "》刚刚售完，不能换购", "是否继续结算？",
               {{"取消"}, {"继续", open}});
}

void PaperCartController::deleteSelected() {
    if (!isAnySelected(cart->pbookEditViewModel().selectItemsCount)) return;
    askBeforeDeleting([this] {
        // Edit mode ends only after a successful deletion; after a failure the selection stays for
        // another try.
        showLoadingWhile(this, cart->deleteSelectedBook()).then(this, [this](Nothing) {
            setEditing(false);
            loadData({});
        });
    });
}

void PaperCartController::collectSelected() {
    if (!isAnySelected(cart->pbookEditViewModel().selectItemsCount)) return;
    showLoadingWhile(this, cart->collectSelectedBook())
        .continueWith(this, [this](const AsyncTask<QStringList>& collecting) {
            // Collecting leaves edit mode to finishCollecting, which gets the list the request
            // returned.
            if (!collecting.succeeded()) return tellWhy(collecting.takeError(), "收藏失败");
            ZQHUD::alertWithMessage("收藏成功");
            finishCollecting(collecting.result());
        });
}

#include "moc_PaperCartController.cpp"
