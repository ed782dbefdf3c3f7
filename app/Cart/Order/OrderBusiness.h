#pragma once

#include "app/Cart/Order/ExpandableModel.h"
#include "app/ZQ50API/Order/Discounts.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

class Address;

// The order that is being placed from one cart, for the order page and for the pages that it opens. The model
// holds the order page's rows. An edit changes nothing here: the flow is loaded again, or comes as its
// answer.
class OrderBusiness : public ZQBusiness {
    Q_OBJECT
    FIELD(QString, cartID)
    OBSERVED(Ref<GetOrderFlowResult>, orderDetail, setOrderDetail)
    FIELD(Ref<GetOrderFlowResult>, submitedOrderDetail)
    FIELD(QString, orderSequenceId) // of the last order
    FIELD(bool, allProductsLacked)  // as lackProducts last found it
    OBSERVED(CellViewModels, orderItemsViewModels, setOrderItemsViewModels)
    OBSERVED(CellViewModels, submitOrderSummaryViewModels, setSubmitOrderSummaryViewModels)
    OBSERVED(CellViewModels, invoiceListViewModels, setInvoiceListViewModels)
    OBSERVED(CellViewModels, invoiceContenTypeViewModels, setInvoiceContenTypeViewModels)
    OBSERVED(CellViewModels, discountMethodsViewModels, setDiscountMethodsViewModels)
public:
    using NewFlow = AsyncTask<Ref<GetOrderFlowResult>>; // null when the server leaves it out

    static Ref<OrderBusiness> businessWithCartID(const QString& cartID);

    AsyncTask<> loadOrder();
    void genaratorViewModels(const Ref<GetOrderFlowResult>& flow);
    Q_SIGNAL void edited(); // by another page, at the server: the order page loads again
    void loadOrderItemList(OrderList& order);
    void loadOrderItemListWithArray(const QVariantList& ebooks);
    AsyncTask<> saveShipAddress(const Address& address);

    QList<Ref<ProductList>> lackProducts();
    static QStringList lackProductsItemID(const QList<Ref<ProductList>>& lacking);
    Error checkAddressStatus() const;
    Error checkOrderStatus() const;
    QStringList linesAndAddresses() const; // by which a changed order is known
    AsyncTask<bool> submitOrder();         // answers whether it must now be paid online
    void getSubmitOrderSummary();

    // Invoices (OrderBusinessInvoices.cpp).
    AsyncTask<> getInvoiceList(const Ref<OrderList>& order); // with the order's invoice chosen
    void showInvoiceList();                                  // after another title has been chosen
    Invoice* chosenInvoice() const;                          // in that list; null for none
    bool lacksInvoiceContent() const;                        // a title is chosen, but nothing under it
    AsyncTask<> getInvoiceContentTypeList();
    InvoiceContent* selectedInvoice() const; // in this one
    AsyncTask<> addInvoiceWithTitle(const QString& title, const QString& content, const OrderList& order);
    AsyncTask<> removeInvoice(const OrderList& order);

    // Discounts (OrderBusinessDiscounts.cpp).
    AsyncTask<> loadDiscountMethods();
    void checkCouponInUse();
    NewFlow useGiftCardWithAmount(double amount);
    NewFlow cancelUseGiftCard();
    NewFlow useCouponWithCode(const QString& code);
    NewFlow cancelUseCoupon();
    AsyncTask<> useCredit();
    AsyncTask<> cancelUseCredit();

private:
    void buildDiscountMethodsViewModels(const GetDiscountPatternRequest& kinds,
                                        const Ref<GetZqMoneyListRequest>& money, const QString& tips);
    CellViewModels giftCardRows(const Ref<PayPatten>& kind, const Ref<GetZqMoneyListRequest>& money) const;
    CellViewModels couponRows(const Ref<PayPatten>& kind) const;
    NewFlow flowAfter(const ZQ50API::DiscountChange& change);
    QString firstSequenceId() const;

    // Submitted again after a lost answer, the order is the same one, also when it has been loaded silently
    // since. The cart's id is too little: it stays.
    QString submissionId;
    QList<Ref<ExpandableModel>> invoiceTitles;
    Ref<OptionGroup> titleGroup = make<OptionGroup>(), contentGroup = make<OptionGroup>();
    QList<Ref<Coupon>> coupons;
    Ref<OptionGroup> couponGroup;
};
