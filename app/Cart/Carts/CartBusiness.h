#pragma once

#include "app/Cart/Carts/CartViewModels.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// Both carts, for their two pages and for the order page. Each load publishes all rows of its cart, or else
// its error: emptyResult for an empty one. A change is sent, and shows with the next load.
class CartBusiness : public ZQBusiness {
    Q_OBJECT
    FIELD(QString, pbookCartID)
    FIELD(QList<Ref<Product>>, pbookProducts) // the newest first
    OBSERVED(CellViewModels, pbookCartModels, setPbookCartModels)
    OBSERVED(Ref<PapertCartViewModel>, pbookCartModel, setPbookCartModel)
    OBSERVED(PapertCartEditViewModel, pbookEditViewModel, setPbookEditViewModel)
    OBSERVED(Error, pbookCartError, setPbookCartError)

    FIELD(QString, cartID)
    FIELD(QList<Ref<Products>>, products) // the oldest first
    OBSERVED(CellViewModels, cartModels, setCartModels)
    FIELD(Ref<PromotionModel>, headAndFootPromotionModel) // the spend threshold, if there is one
    OBSERVED(Ref<CartTotal>, cartModel, setCartModel)
    OBSERVED(Error, ebookCartError, setEbookCartError)
    FIELD(bool, isEditingMode) // of the e-book page: the promotion's texts stand still
public:
    CartBusiness();

    // The paper cart (CartBusinessPaper.cpp).
    AsyncTask<> loadCart();
    AsyncTask<> selectItem(const QString& itemId, bool checked) { return selectItems({itemId}, checked); }
    AsyncTask<> selectItems(const QStringList& itemIds, bool checked);
    AsyncTask<> selectAllItem(bool checked);
    AsyncTask<> modifyItem(const QString& itemId, qint64 count);
    AsyncTask<> removeGift(const QString& itemGiftId);
    // Either gift may be null, for none.
    AsyncTask<> exchangeGift(const QString& oldItemGiftId, const QString& newGiftId, const QString& itemId,
                             const QString& promotionId);
    QStringList giftsToOrder() const; // the names of those that come with the checked items
    // The checked items as they are shown. An order is made of what the server has: see loadToSettle.
    QStringList linesToOrder() const;
    // Loads the cart anew, and answers whether it still is what was shown: another phone may have changed it,
    // and so may a request whose answer was lost.
    AsyncTask<bool> loadToSettle();
    AsyncTask<> balance(); // before an order is made of the checked items
    void checkItemCheckedStatus();
    static Ref<Promotion>
    findValidExchangePromotion(const Product& product); // with a gift in stock, or chosen

    // Its edit mode, in which the checks mark what is to be deleted or collected.
    void openEditModel(bool open);
    void selectAllBookInEditMode(bool selected);
    void updateSelectedItemInEditMode();
    AsyncTask<QStringList> collectSelectedBook(); // answers their product ids
    AsyncTask<> deleteSelectedBook();

    // The e-book cart (CartBusinessEBooks.cpp). Its checks are the phone's own; those for paying are kept.
    AsyncTask<> loadShoppingCart();
    QList<Ref<Products>> checkedEBooks() const;
    void takeEBookChecks(); // as the user has changed them
    void showKeptEBookChecks();
    AsyncTask<> deleteShoppingCart(const QStringList& mediaIds);
    AsyncTask<> motifyCollect(const QStringList& mediaIds, bool isCollect); // tells the user how it went

private:
    void takePaperCart(const GetCartRequest& answer);
    void showPaperRows();
    AsyncTask<> toldToOtherCarts(const AsyncTask<>& change);
    QStringList checkedIds(QString Product::*which) const;
    void takeEBookCart(const ListShoppingCartRequest& answer);
    void showEBookRows();
    void keepEBookChecks();
    bool areAllChosen(const QList<Ref<Products>>& books) const;
    void refreshUI(); // the totals

    bool isEditingPaper = false;
    Ref<EBookCartSection> promotionSection; // null when no book takes part
};
