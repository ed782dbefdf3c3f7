/*
 * Works on the paper cart, whose checks, counts and gifts are held by the server. Changes go out
 * as requests with pbookCartID and, when they succeed, are announced to the other carts; each load
 * comes back through takePaperCart, which replaces pbookProducts and rebuilds the footer and the
 * rows from it. Edit mode borrows is_checked for its own marks and keeps the real checks in
 * selectedInNormalModel until it closes. Before settling, loadToSettle loads once more and
 * compares the order with the one that was shown.
 */
#include "app/Cart/Carts/CartBusiness.h"
#include "app/Common/UserInfo.h"
#include "app/Common/ZQ50AppSettings.h"
#include "app/Services/Purchases/Cart/CartObserverBusiness.h"
#include "app/Services/Purchases/Cart/Notifications.h"
#include "app/ZQ50API/Cart/CartChanges.h"
#include "app/ZQ50API/StoreUp.h"
#include "platform/core/NotificationCenter.h"

namespace {
AsyncTask<Ref<GetCartRequest>> usersPaperCart() {
    const QString stored = ZQ50AppSettings::settings().paperCartID;
    // Without a login the second id is a null string, while the stored one is still sent first.
    return ZQ50API::getCartWithCartId(stored, UserInfo::isUserLogin() ? stored : QString());
}
}

AsyncTask<> CartBusiness::loadCart() {
    return ask(usersPaperCart(), "paper")
        .continueWith(this, [this](const AsyncTask<Ref<GetCartRequest>>& load) {
            if (load.succeeded()) takePaperCart(*load.result());
            if (load.error()) setPbookCartError(load.takeError());
        });
}

void CartBusiness::takePaperCart(const GetCartRequest& answer) {
    // Taken from the old products before the answer replaces them; item_id links old and new.
    const QStringList marked = isEditingPaper ? checkedIds(&Product::item_id) : QStringList();
    ZQ50AppSettings::settings().paperCartID = pbookCartID = answer.cartId;
    pbookProducts = answer.body->products;
    // Products inside collections join the others in one flat list, so sorting, checks and rows
    // treat them alike.
    for (const Ref<Collection>& collection : answer.body->collections)
        pbookProducts += collection->product_list;
    // Latest first, unlike the e-books; equal dates keep the order they had.
    std::ranges::stable_sort(pbookProducts, std::greater(),
                             [](const auto& each) { return each->creation_date; });
    for (const Ref<Product>& product : pbookProducts)
        product->setCheckable(product->max() > 0);

    pbookCartModel()->model = answer.body->global_info;
    // Must run while is_checked still holds the server's checks, before edit marks are put back
    // below, or the footer would count the marks.
    checkItemCheckedStatus();
    // openEditModel does nothing when the flag is already set, so it is cleared first. Opening
    // again saves the new products' checks and unchecks them all; then the old marks return,
    // except those of items that have gone.
    if (std::exchange(isEditingPaper, false)) {
        openEditModel(true);
        for (const Ref<Product>& product : pbookProducts)
            product->setIs_checked(marked.contains(product->item_id));
        updateSelectedItemInEditMode();
    }
    setPbookCartError(pbookProducts.isEmpty() ? emptyError() : Error());
    showPaperRows();
}

// A product with gifts stands in a block of its own, with gaps around it.
void CartBusiness::showPaperRows() {
    CellViewModels rows;
    const auto add = [&](const QString& identifier, const auto& model) {
        rows << ZQ50TableViewCellViewModel::modelWithReuseIdentifier(identifier, model);
    };
    qint64 copies = 0;
    bool isAfterBlock = false;
    for (const Ref<Product>& product : pbookProducts) {
        const Ref<Promotion> promotion = findValidExchangePromotion(*product);
        // A gap goes before a block and after one, but not above the first row, and two blocks in
        // a row share one. A plain, a gift and a plain product give: row, gap, block, gap, row.
        if (!rows.isEmpty() && (promotion || isAfterBlock)) {
            rows.last()->sep_visible = false;
            rows << ZQ50TableViewCellViewModel::modelWithNib("SeparatorCell", QVariant());
        }
        isAfterBlock = bool(promotion);
        if (promotion) {
            const auto header = make<ExchangeGiftHeaderCellViewModel>();
            header->promotion = promotion;
            header->product = product;
            add("SwapHeaderCell", header);
        }
        add(product->max() > 0 ? "PaperBookCartCell" : "PaperBookCartCell_Stockout", product);
        copies += product->item_count;
        if (!promotion) continue;
        for (const Ref<Gift>& gift : promotion->gift_list) {
            if (!gift->selected()) continue;
            add(gift->stock > 0 ? "ExchangeBookCartCell" : "ExchangeBookCartCell_Stockout", gift);
            // Each chosen gift counts as one copy: a product with a count of 2 and one chosen gift
            // adds 3.
            ++copies;
        }
    }
    if (!rows.isEmpty()) rows.last()->sep_visible = false;
    CartObserverBusiness::observer().updatePBookCartCount(copies);
    setPbookCartModels(rows);
}

// Gives the first gift exchange that has something to show, or null. A gift already chosen counts
// even when out of stock, so its row stays visible.
Ref<Promotion> CartBusiness::findValidExchangePromotion(const Product& product) {
    for (const Ref<Promotion>& promotion : product.promotion_list)
        if (promotion->promotion_type == Promotion::giftExchange &&
            std::ranges::any_of(promotion->gift_list,
                                [](const Ref<Gift>& gift) { return gift->stock > 0 || gift->selected(); }))
            return promotion;
    return nullptr;
}

// A page below may show the same cart; also when this one is left before the answer.
AsyncTask<> CartBusiness::toldToOtherCarts(const AsyncTask<>& change) {
    // The sender is held weakly and is null once this cart has gone. In CartContentController a
    // notification without a sender causes a reload, while the page of a living sender skips it.
    return change.then(nullptr, [self = QPointer(this)](Nothing) {
        NotificationCenter::shared().post(PaperCartChangeNotification, self);
    });
}

// The products here keep their old checks; the caller has to bring them in line, as selectAllItem
// does once the server has agreed.
AsyncTask<> CartBusiness::selectItems(const QStringList& itemIds, bool checked) {
    return toldToOtherCarts(ZQ50API::checkItem(checked, itemIds, pbookCartID));
}

AsyncTask<> CartBusiness::selectAllItem(bool checked) {
    QStringList itemIds;
    for (const Ref<Product>& product : pbookProducts)
        itemIds << product->item_id;
    return selectItems(itemIds, checked).then(this, [this, checked](Nothing) {
        for (const Ref<Product>& product : pbookProducts)
            product->setIs_checked(checked);
    });
}

AsyncTask<> CartBusiness::modifyItem(const QString& itemId, qint64 count) {
    // Id and count travel as one string: item 12 with count 3 is sent as 12.3.
    return toldToOtherCarts(ZQ50API::updateCart(pbookCartID, {itemId + '.' + QString::number(count)}));
}

AsyncTask<> CartBusiness::removeGift(const QString& itemGiftId) {
    return toldToOtherCarts(ZQ50API::removeGift(itemGiftId, pbookCartID));
}

// One after the other: a removal that came late would take the new gift away.
AsyncTask<> CartBusiness::exchangeGift(const QString& oldItemGiftId, const QString& newGiftId,
                                       const QString& itemId, const QString& promotionId) {
    // A null old id means no gift to remove, and the finished task lets the chain below start at
    // once.
    const AsyncTask<> removal =
        oldItemGiftId.isNull() ? AsyncTask<>::withValue({}) : removeGift(oldItemGiftId);
    // A null new id only takes the old gift away.
    if (newGiftId.isNull()) return removal;
    // cartId is copied now, as this object may be gone when the removal ends. A full swap tells
    // the other carts twice, after the removal and after the exchange.
    return toldToOtherCarts(removal.then(nullptr, [=, cartId = pbookCartID](Nothing) {
        return ZQ50API::exchangeGift(newGiftId, itemId, promotionId, cartId);
    }));
}

QStringList CartBusiness::giftsToOrder() const {
    QStringList names;
    for (const Ref<Product>& product : pbookProducts) {
        const Ref<Promotion> promotion = findValidExchangePromotion(*product);
        // A chosen gift is named only when its product is checked and both are in stock.
        if (!promotion || !product->is_checked() || product->max() <= 0) continue;
        for (const Ref<Gift>& gift : promotion->gift_list)
            if (gift->selected() && gift->stock > 0) names << gift->gift_name;
    }
    return names;
}

// Writes each checked product as one text, so two carts can be compared by value. Item 7, 2 copies
// at 19.90 with gift 31 at 5.00, gives "7 2 19.90 31 5.00". In edit mode is_checked holds the
// marks, so this describes the order only outside it.
QStringList CartBusiness::linesToOrder() const {
    QStringList lines;
    for (const Ref<Product>& product : pbookProducts) {
        if (!product->is_checked()) continue;
        QStringList line{product->item_id, QString::number(product->item_count), product->price()};
        for (const Ref<Promotion>& promotion : product->promotion_list)
            for (const Ref<Gift>& gift : promotion->gift_list)
                if (gift->selected()) line << gift->gift_id << gift->price();
        lines << line.join(' ');
    }
    return lines;
}

AsyncTask<bool> CartBusiness::loadToSettle() {
    // shown is computed when the step is made, before takePaperCart replaces the products. A
    // changed count, price, gift or order of items makes the result false, and by then the new
    // cart is already on show.
    return ask(usersPaperCart(), "settle")
        .then(this, [this, shown = linesToOrder()](const Ref<GetCartRequest>& answer) {
            takePaperCart(*answer);
            return linesToOrder() == shown;
        });
}

AsyncTask<> CartBusiness::balance() { return ZQ50API::balanceWithCartId(pbookCartID); }

void CartBusiness::checkItemCheckedStatus() {
    const Ref<PapertCartViewModel> footer = pbookCartModel();
    // Sold-out products count too, so one left unchecked makes this false.
    footer->allItemSelected = checkedIds(&Product::item_id).size() == pbookProducts.size();
    setPbookCartModel(footer);
}

// The member pointer picks the id: item_id for requests about the cart, product_id for collecting.
QStringList CartBusiness::checkedIds(QString Product::*which) const {
    QStringList ids;
    for (const Ref<Product>& product : pbookProducts)
        if (product->is_checked()) ids << (*product).*which;
    return ids;
}

// Edit mode

void CartBusiness::openEditModel(bool open) {
    // Opening twice must not get past this line, or the marks would overwrite the saved checks.
    if (std::exchange(isEditingPaper, open) == open) return;
    for (const Ref<Product>& product : pbookProducts) {
        if (open) product->selectedInNormalModel = product->is_checked();
        // Opening starts with nothing marked; closing puts the saved checks back.
        product->setIs_checked(!open && product->selectedInNormalModel);
        // Sold-out products can be marked in edit mode, to be deleted or collected.
        product->setCheckable(open || product->max() > 0);
        product->setEditMode(open);
    }
    setPbookEditViewModel({});
}

void CartBusiness::selectAllBookInEditMode(bool selected) {
    for (const Ref<Product>& product : pbookProducts)
        product->setIs_checked(selected);
    updateSelectedItemInEditMode();
}

void CartBusiness::updateSelectedItemInEditMode() {
    const qint64 marked = checkedIds(&Product::item_id).size();
    setPbookEditViewModel({marked == pbookProducts.size(), marked});
}

AsyncTask<QStringList> CartBusiness::collectSelectedBook() {
    // The result is the ids that were sent, even if the marks have changed by the time the request
    // ends.
    const QStringList ids = checkedIds(&Product::product_id);
    return ZQ50API::collect_addWithIDs(ids, StoreUpType::media).then(nullptr, [ids](const auto&) {
        return ids;
    });
}

AsyncTask<> CartBusiness::deleteSelectedBook() {
    // The products stay in the list here until the next load.
    return toldToOtherCarts(ZQ50API::deleteItems(checkedIds(&Product::item_id), pbookCartID));
}
