/*
 * Keeps the e-book cart in step with the server: an answer replaces the products, which are
 * sorted, matched to the spend promotion, turned into rows and given their checks back, and then
 * the totals are counted anew. The checks have two meanings, chosen by isEditingMode: outside edit
 * mode they say what to pay for and are saved in the settings as a list of unchecked ids, in edit
 * mode they are passing marks. Rows must be built before refreshUI runs, because it writes into
 * the section made with them. Code that changes a check from outside calls takeEBookChecks
 * afterwards.
 */
#include "app/Cart/Carts/CartBusiness.h"
#include "app/Common/ZQ50AppSettings.h"
#include "app/Services/Purchases/Cart/CartObserverBusiness.h"
#include "app/Services/Purchases/Cart/Notifications.h"
#include "app/ZQ50API/Cart/CartChanges.h"
#include "app/ZQ50API/StoreUp.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/NotificationCenter.h"

namespace {
Ref<PromotionModel> spendThresholdAmong(const QList<Ref<PromotionModel>>& promotions) {
    for (const Ref<PromotionModel>& promotion : promotions)
        if (promotion->isSpendThreshold()) return promotion;
    return nullptr;
}
}

AsyncTask<> CartBusiness::loadShoppingCart() {
    return ask(ZQ50API::listShoppingCartWithCartId(ZQ50AppSettings::settings().cartID), "ebooks")
        .continueWith(this, [this](const AsyncTask<Ref<ListShoppingCartRequest>>& load) {
            if (load.succeeded()) takeEBookCart(*load.result());
            // A failed load leaves the products and rows of the last answer in place.
            if (load.error()) setEbookCartError(load.takeError());
        });
}

void CartBusiness::takeEBookCart(const ListShoppingCartRequest& answer) {
    // Read before products is replaced, since the marks sit on the old books; only edit mode puts
    // them back.
    QStringList marked;
    for (const Ref<Products>& book : checkedEBooks())
        marked << book->mediaId;
    ZQ50AppSettings::settings().cartID = cartID = answer.cartId;
    products = answer.products;
    std::ranges::stable_sort(products, {}, [](const auto& book) { return book->creationDate; });
    headAndFootPromotionModel = spendThresholdAmong(answer.promotion);
    // With no threshold promotion for the cart, each book loses its mark, even one that came with
    // the answer. So promotionSection, made only for marked books, is never there without
    // headAndFootPromotionModel, which refreshUI dereferences.
    for (const Ref<Products>& book : products)
        book->isPromotion =
            headAndFootPromotionModel && (book->isPromotion || spendThresholdAmong(book->promotionList));
    CartObserverBusiness::observer().updateEBookCartCount(products.size());
    setEbookCartError(products.isEmpty() ? emptyError() : Error());
    showEBookRows();
    if (!isEditingMode) {
        // Only unchecked ids are saved, so a book new to the cart starts checked. With b and x
        // saved and b and c on sale in the cart, b is unchecked, c is checked and the list shrinks
        // to b.
        showKeptEBookChecks();
        return keepEBookChecks(); // without those of books that have gone
    }
    for (const Ref<Products>& book : products)
        book->setIs_checked(marked.contains(book->mediaId));
    refreshUI();
}

void CartBusiness::takeEBookChecks() {
    if (!isEditingMode) keepEBookChecks();
    refreshUI();
}

// What is off sale can't be paid, only be deleted or collected.
void CartBusiness::keepEBookChecks() {
    // With no products the loop would end in an empty list and wipe the saved one.
    if (cartID.isEmpty()) return; // nothing has been loaded yet
    QStringList unchecked;
    for (const Ref<Products>& book : products) {
        // An off-sale book isn't listed as unchecked, so it starts checked if it comes back on
        // sale.
        if (book->isOffSale)
            book->setIs_checked(false);
        else if (!book->is_checked())
            unchecked << book->mediaId;
    }
    // exchange stores the new list and gives back the old one, so the settings are written only
    // when the two differ.
    if (std::exchange(ZQ50AppSettings::settings().uncheckedEBooks, unchecked) != unchecked)
        ZQ50AppSettings::settings().save();
}

void CartBusiness::showKeptEBookChecks() {
    const QStringList unchecked = ZQ50AppSettings::settings().uncheckedEBooks;
    for (const Ref<Products>& book : products)
        book->setIs_checked(!book->isOffSale && !unchecked.contains(book->mediaId));
    refreshUI();
}

void CartBusiness::showEBookRows() {
    using Row = ZQ50TableViewCellViewModel;
    CellViewModels block, others;
    for (const Ref<Products>& book : products)
        (book->isPromotion ? block : others)
            << Row::modelWithReuseIdentifier(book->isOffSale ? "BookCartCell_OffSale" : "BookCartCell", book);
    // Null when no book counts, which also drops the section of the cart before; refreshUI then
    // skips the promotion.
    promotionSection = block.isEmpty() ? nullptr : make<EBookCartSection>();
    if (promotionSection) {
        promotionSection->promotionInfo = headAndFootPromotionModel;
        block.prepend(Row::modelWithReuseIdentifier("EbookCartSectionCell", promotionSection));
        // Its model is neither a section nor a book, which is how a tap on this row is told apart.
        block << Row::modelWithReuseIdentifier("EbookCartPromotionEndCell", headAndFootPromotionModel);
    }
    setCartModels(block + others);
}

QList<Ref<Products>> CartBusiness::checkedEBooks() const {
    QList<Ref<Products>> books = products;
    books.removeIf([](const Ref<Products>& book) { return !book->is_checked(); });
    return books;
}

// Of those that can be.
bool CartBusiness::areAllChosen(const QList<Ref<Products>>& books) const {
    const auto isLeftOut = [this](const Ref<Products>& book) {
        return !book->is_checked() && (isEditingMode || !book->isOffSale);
    };
    // any_of keeps an empty cart, or one with nothing checked because all is off sale, from
    // looking all chosen. With two checked books and an unchecked one off sale, the result is true
    // for payment but false in edit mode.
    return std::ranges::any_of(books, &Products::is_checked) && std::ranges::none_of(books, isLeftOut);
}

void CartBusiness::refreshUI() {
    const auto totals = make<CartTotal>();
    qint64 towardsThreshold = 0;
    for (const Ref<Products>& book : checkedEBooks()) {
        totals->totalPrice += book->priceValue();
        ++totals->totalProduct;
        if (book->isPromotion) towardsThreshold += book->priceValue();
    }
    totals->allSelected = areAllChosen(products);
    if (promotionSection) {
        PromotionModel& promotion = *headAndFootPromotionModel;
        // Prices are summed in hundredths and the promotion counts in yuan: 2550 becomes 25.5.
        promotion.totalPrice = towardsThreshold / 100.0;
        const bool isNew = promotion.footPromotionDesc().isEmpty();
        // While editing, marks don't recalculate the promotion unless its foot text is still
        // empty.
        if (!isEditingMode || isNew) promotion.calculatePromotionPrice();
        totals->reducePrice = promotion.totalPrice - promotion.payable;
        QList<Ref<Products>> members = products;
        members.removeIf([](const Ref<Products>& book) { return !book->isPromotion; });
        promotionSection->setIs_checked(areAllChosen(members));
    }
    setCartModel(totals);
}

AsyncTask<> CartBusiness::deleteShoppingCart(const QStringList& mediaIds) {
    return ZQ50API::deleteShoppingCartWithProductId(mediaIds, ZQ50AppSettings::settings().cartID)
        .then(nullptr, [mediaIds](Nothing) {
            // Nothing of this object is used once the answer comes. The notification below has no
            // sender, so a cart page reloads even after its own deletion.
            CartObserverBusiness::observer().getCartBaseInfo();
            NotificationCenter::shared().post(DeleteBooksFromCartNotification, nullptr,
                                              {{"bookIDs", mediaIds}});
        });
}

AsyncTask<> CartBusiness::motifyCollect(const QStringList& mediaIds, bool isCollect) {
    constexpr int collectedBefore = 28007;
    const AsyncTask<> change = (isCollect ? ZQ50API::collect_addWithIDs(mediaIds, StoreUpType::media)
                                          : ZQ50API::collect_removeWithIDs(mediaIds))
                                   .withoutValue();
    // Tells the user how it ended, whoever called; a removal that succeeds stays silent.
    change.continueWith(nullptr, [isCollect](const AsyncTask<>& ended) {
        if (ended.succeeded() && isCollect) ZQHUD::alertWithMessage("收藏成功");
        if (const Error error = ended.takeError())
            ZQHUD::alertWithMessage(error.code == collectedBefore ? "您已收藏该图书" : error.message);
    });
    return change;
}
