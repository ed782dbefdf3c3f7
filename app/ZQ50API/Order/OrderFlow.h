/*
 * Models a purchase as a tree: a GetOrderFlowResult holds orders, an order holds packages, and a
 * package holds products. Beside the packages, an order keeps the cart lines from which products
 * get their marks and gifts their prices. OrderList and GetOrderFlowResult both implement
 * PayableOrderExt, so that a single order and the whole purchase can be paid through the same
 * interface. Set an order's cart lines and lacking products before its product list is first read,
 * because that list is built and marked once.
 */
#pragma once

#include "app/ZQ50API/Cart/PayableOrder.h"
#include "app/ZQ50API/Order/FurtherFields.h"
#include "app/ZQFramework/Network/ZQRequest.h"

// The server's account of an order that is being placed from a cart. Amounts are yuan. The records are also
// the models of the order page's rows.

class ProductList : public FurtherProductFields {
    Q_OBJECT
    FIELD(QString, imgUrl)
    FIELD(bool, isEbookProduct)
    FIELD(qint64, productCount)
    FIELD(QString, productId)
    FIELD(QString, productName)
    FIELD(double, salePrice)
    FIELD(QString, storeName)
    FIELD(double, vipPrice)
    // OrderList::productList sets these.
    JSON_FIELD(bool, isOutStock, "?")
    JSON_FIELD(bool, hasExchangeProduct, "?")
    JSON_FIELD(QString, cartItemId, "?")

    Q_PROPERTY(QString bookId READ bookId)
    Q_PROPERTY(QString imageURL READ imageURL)
    Q_PROPERTY(QString title READ title)
    Q_PROPERTY(QString author READ author)
    Q_PROPERTY(QString price READ price)
    Q_PROPERTY(qint64 count READ count)
    Q_PROPERTY(bool isEBook READ isEBook)
public:
    // A vipPrice of 0 means that there is none. With salePrice 30 and vipPrice 0 the price is 30,
    // where a bare minimum would give 0.
    double bs_price() const { return vipPrice ? std::min(salePrice, vipPrice) : salePrice; }

    // From here on the getters give the record the names that a row reads. CartItems offers the
    // same set.
    QString bookId() const { return productId; }
    QString imageURL() const;
    QString title() const { return productName; }
    // The place of the author is taken by the store's name.
    QString author() const { return storeName; }
    // Always with two decimals and without a currency sign: 25 becomes "25.00".
    QString price() const;
    qint64 count() const { return productCount; }
    bool isEBook() const { return isEbookProduct; }
};

// A cart line may have none, so test the reference before use. Of these fields, only
// exclusivePrice enters CartItems::bs_price.
class MobileExclusivePrice : public ZQModel {
    Q_OBJECT
    FIELD(QString, exclusiveBeginDate)
    FIELD(QString, exclusiveEndDate)
    FIELD(double, exclusivePrice) // 0 for none
    FIELD(double, exclusivePriceMax)
};

// What comes with a cart line for a small extra price.
class ExchangeProductItems : public ZQModel {
    Q_OBJECT
    FIELD(qint64, exchangeProductCount)
    FIELD(QString, exchangeProductId)
    FIELD(QString, exchangeProductName)
    FIELD(double, giftExchangePrice)
    FIELD(QString, imgUrl)
    FIELD(QString, mediumScopeId)
    FIELD(QString, virtualExchangeProductId)
};

// A line of the cart behind an order.
class CartItems : public FurtherCartItemFields {
    Q_OBJECT
    FIELD(QVariant, exchangeProductPrice) // of these two, a price of 0 differs from none
    FIELD(QVariant, promoPrice)
    FIELD(double, salePrice)
    FIELD(Ref<MobileExclusivePrice>, mobileExclusivePrice)
    FIELD(double, vipPrice)
    FIELD(qint64, isExchangeProduct)
    FIELD(QString, itemId)
    FIELD(QString, productId)
    FIELD(QList<Ref<ExchangeProductItems>>, exchangeProductItems)
    FIELD(QString, imgUrl)
    FIELD(qint64, productCount)
    FIELD(QString, productName)
    FIELD(quint64, productType)

    Q_PROPERTY(QString bookId READ bookId)
    Q_PROPERTY(QString imageURL READ imageURL)
    Q_PROPERTY(QString title READ title)
    Q_PROPERTY(QString author READ author)
    Q_PROPERTY(QString price READ price)
    Q_PROPERTY(qint64 count READ count)
    Q_PROPERTY(bool isEBook READ isEBook)
public:
    // For a gift, the result depends on OrderList::setCartItems having run with the line that
    // offers it. As long as exchangeProductPrice isn't valid, the gift is priced like an ordinary
    // line.
    double bs_price() const;

    QString bookId() const { return productId; }
    QString imageURL() const;
    QString title() const { return productName; }
    // Cart lines bring no author. The getter exists so that the properties match those of
    // ProductList.
    QString author() const { return {}; }
    QString price() const;
    qint64 count() const { return productCount; }
    // Every type but 0 counts as an e-book.
    bool isEBook() const { return productType != 0; }
};

// A product that can't be supplied.
class ProdsLack : public FurtherLackFields {
    Q_OBJECT
    FIELD(QString, productId)
    FIELD(QString, productName)
    Q_PROPERTY(QString title READ title)
public:
    // Gives a lacking product the same title property as the other records have.
    QString title() const { return productName; }
};

// The orderId and payable amount of each package make one entry of OrderList::orderInfo. Its
// products are gathered with those of the other packages by OrderList::productList.
class PackageList : public FurtherPackageFields {
    Q_OBJECT
    FIELD(QString, orderId)
    FIELD(double, packagePayableAmount)
    FIELD(QString, sendTime) // when it should arrive
    FIELD(QList<Ref<ProductList>>, productList)
};

// Each level of region has an id and a name. An id of "0" is treated as unset by smallestRegionId
// and by OrderList::address, so testing for an empty id alone isn't enough to know whether a level
// is filled.
class OrderAddress : public FurtherAddressFields {
    Q_OBJECT
    FIELD(QString, addrId)
    FIELD(QString, countryId)
    FIELD(QString, countryName)
    FIELD(QString, provinceId)
    FIELD(QString, provinceName)
    FIELD(QString, cityId)
    FIELD(QString, cityName)
    FIELD(QString, townId)
    FIELD(QString, townName)
    FIELD(QString, quarterId)
    FIELD(QString, quarterName)
    FIELD(QString, shipName)
    FIELD(QString, shipMb)
    FIELD(QString, shipTel)
    FIELD(QString, shipAddress)
public:
    // Wants province, city, town, name, street and at least one phone number. The country and the
    // quarter may be missing.
    bool isValidAddress() const;
    // Null if no level is set.
    QString smallestRegionId() const;
};

// One of the orders into which a purchase is split.
class OrderList : public FurtherOrderFields, public PayableOrderExt {
    Q_OBJECT
    FIELD(QList<Ref<ProdsLack>>, prodsLack)
    Q_PROPERTY(QList<Ref<CartItems>> cartItems READ cartItems WRITE setCartItems)
    FIELD(QList<Ref<LackProperty>>, lackProperty)
    FIELD(QList<Ref<PackageList>>, packageList)
    JSON_FIELD(QList<Ref<ProductList>>, knownProducts, "productList?")
    JSON_FIELD(Ref<OrderAddress>, addressDetail, "@self")
    JSON_FIELD(qint64, orderTypeCode, "orderType")
    FIELD(QString, parentOrderId)
    FIELD(QString, orderSequenceId) // by which edits name it
    FIELD(qint64, orderItemsType)
    FIELD(QString, shopId)
    FIELD(bool, isLocalArrive)

    FIELD(double, total)
    FIELD(double, orderBarginTotal) // for the goods
    FIELD(double, orderShippingFee)
    FIELD(double, orderPayableAmount)
    FIELD(qint64, pubFreeShippingfeeGap) // so much more, and shipping is free
    FIELD(QString, couponNumber)

    FIELD(QString, invoiceTitle)
    FIELD(QString, invoiceContent)
    FIELD(qint64, payId)
    FIELD(QString, payTypeName) // empty until one is chosen
    FIELD(qint64, shipType)
    FIELD(qint64, shipDateType)
    FIELD(QString, shipTypeName) // the same
    FIELD(QString, senderDescription)
    FIELD(QString, pickUpId)
    FIELD(QString, pickUpTownId)

    Q_PROPERTY(Ref<ProductList> item1 READ item1)
    Q_PROPERTY(Ref<ProductList> item2 READ item2)
    Q_PROPERTY(Ref<ProductList> item3 READ item3)
    Q_PROPERTY(Ref<ProductList> item4 READ item4)
    Q_PROPERTY(qint64 count READ count)
    Q_PROPERTY(QString name READ name)
    Q_PROPERTY(QString phoneNumber READ phoneNumber)
    Q_PROPERTY(QString address READ address)
    Q_PROPERTY(QString deliverMethod READ deliverMethod)
    Q_PROPERTY(QString payMethod READ payMethod)
    Q_PROPERTY(QString deliverPrice READ deliverPrice)
    Q_PROPERTY(QString freeGap READ freeGap)
    Q_PROPERTY(QString freePrice READ freePrice)
    Q_PROPERTY(QString shipArriveDateText READ shipArriveDateText)
    Q_PROPERTY(QString title READ title)
    Q_PROPERTY(QString content READ content)
    Q_PROPERTY(QString orderNO READ orderID)
    Q_PROPERTY(QString totalCost READ totalCost)
    Q_PROPERTY(QString deliverCompany READ deliverVendor)
public:
    // Decides whether an order counts towards onlineAmount and orderInfo, both here and in
    // GetOrderFlowResult.
    static constexpr qint64 onlinePayment = -1; // as a payId

    // This property has its own getter and setter in place of a FIELD, because storing the lines
    // must also price the gifts.
    const QList<Ref<CartItems>>& cartItems() const { return cartLines; }
    // Changes the passed lines themselves, not copies of them. Call it before productList, whose
    // marks come from these lines.
    void setCartItems(const QList<Ref<CartItems>>& lines); // gives the gifts among them their prices
    // Not const, since the first call fills knownProducts; the getters built on it can't be const
    // either. The reference is good only as long as the order lives.
    const QList<Ref<ProductList>>& productList();          // those of all packages, with their marks
    // An order without an address counts as having an invalid one.
    bool hasValidAddress() const { return addressDetail && addressDetail->isValidAddress(); }

    // Of the first four products, those that don't exist are null: with two products, item3 and
    // item4 are null, so test before use.
    Ref<ProductList> item1() { return productList().value(0); }
    Ref<ProductList> item2() { return productList().value(1); }
    Ref<ProductList> item3() { return productList().value(2); }
    Ref<ProductList> item4() { return productList().value(3); }
    // The number of products in the list, not the sum of their productCount.
    qint64 count() { return productList().size(); }
    // Null without an address, like the phone number.
    QString name() const { return addressDetail ? addressDetail->shipName : QString(); }
    QString phoneNumber() const; // masked, like the street
    QString address() const;
    QString deliverMethod() const { return shipTypeName; }
    QString deliverPrice() const;
    QString freeGap() const { return QString::number(pubFreeShippingfeeGap); }
    // A fixed text, which doesn't follow pubFreeShippingfeeGap or other data of the order.
    QString freePrice() const { return "49"; }
    QString shipArriveDateText() const;
    QString title() const { return invoiceTitle; }
    QString content() const { return invoiceContent; }
    // The goods alone. Shipping and deductions show in amount, which is the payable sum.
    QString totalCost() const { return QString::number(orderBarginTotal, 'f', 2); }

    // The parent's id, not that of a package; package ids appear in orderInfo.
    QString orderID() const override { return parentOrderId; }
    QString orderName() const override { return ""; }
    bool isMultiOrder() const override { return false; }
    bool isMultiPackage() const override { return packageList.size() > 1; }
    // Only type 0 is a paper order.
    bool isPaperBook() const override { return orderTypeCode == 0; }
    // The payable sum however it is paid, whereas onlineAmount is 0 unless payId is onlinePayment.
    // An order of 40 to be paid on delivery thus has an amount of 40 and an online amount of 0.
    double amount() const override { return orderPayableAmount; }
    double onlineAmount() const override { return payId == onlinePayment ? orderPayableAmount : 0; }
    QString orderInfo() const override; // null unless it is paid online
    QString payMethod() const override { return payTypeName; }
    QString amountText() const override;
    qint64 orderType() const override { return orderTypeCode; }
    // The same text also begins shipArriveDateText.
    QString deliverVendor() const override { return senderDescription; }
    qint64 presentBell() const override { return 0; }
    // An order is a leaf of the tree: its packages aren't payable orders of their own.
    QList<const PayableOrder*> subOrders() const override { return {}; }

private:
    // Const because it writes to the product and leaves the order alone. It reads cartLines and
    // prodsLack, so both must be set by then.
    void markProduct(ProductList& product) const;

    // Written only by setCartItems, so that no lines get in without the gifts being priced.
    QList<Ref<CartItems>> cartLines;
};

// The purchase as a whole. Its totals are read from the server's answer, while the online amount,
// the payment text and the product ids are gathered from the orders at each call and so follow
// changes in them.
class GetOrderFlowResult : public FurtherFlowFields, public PayableOrderExt {
    Q_OBJECT
    FIELD(QString, grandOrderId)
    JSON_FIELD(qint64, presentedBells, "presentBell")
    FIELD(double, barginTotal) // for the goods
    FIELD(double, total)
    FIELD(double, shippingFee)
    FIELD(double, payableAmount)
    FIELD(bool, hasCoupon)      // one could be used
    FIELD(double, couponAmount) // of the coupon or the gift card in use
    FIELD(QString, couponNumber)
    FIELD(qint64, couponType)
    FIELD(double, giftCardMoney) // that could be used
    FIELD(qint64, custPoint)
    FIELD(double, pointAmount) // what the points are worth
    FIELD(double, pointDeductionAmount)
    FIELD(double, pointMaxAmonut)
    FIELD(QList<Ref<OrderList>>, orderList)
    FIELD(QString, revision) // another one after each change

    Q_PROPERTY(qint64 credit READ credit)
    Q_PROPERTY(double money READ money)
    Q_PROPERTY(bool useCredits READ useCredits)
    Q_PROPERTY(QString discount READ discount)
    Q_PROPERTY(double itemsTotal READ itemsTotal)
    Q_PROPERTY(double shipCost READ shipCost)
    Q_PROPERTY(QString amountText READ amountText)
public:
    // couponAmount is shared by coupon and gift card, so this type is what tells which of them is
    // in use.
    bool usesGiftCard() const { return couponType == 2; }
    // Falls back to the orders if the flow itself has no number.
    QString couponInUse() const;
    QStringList productIds() const;
    // Null when there are no orders, so callers must test it, as orderType and deliverVendor do.
    Ref<OrderList> firstOrder() const { return orderList.value(0); } // its address is the flow's

    qint64 credit() const { return custPoint; }
    // Points worth 12 with a maximum of 8 give 8.
    double money() const { return std::min(pointAmount, pointMaxAmonut); }
    // Having points isn't enough: they count as used once they deduct something.
    bool useCredits() const { return pointDeductionAmount > 0; }
    QString discount() const;
    double itemsTotal() const { return barginTotal; }
    double shipCost() const { return shippingFee; }

    QString orderID() const override { return grandOrderId; }
    QString orderName() const override { return grandOrderId; }
    // A purchase with one order isn't split and gives false, as does one with none.
    bool isMultiOrder() const override { return orderList.size() > 1; }
    // True as soon as one order has more than one package.
    bool isMultiPackage() const override;
    // Fixed for the flow; the single orders answer by their own type.
    bool isPaperBook() const override { return true; }
    double amount() const override { return payableAmount; }
    double onlineAmount() const override;
    QString orderInfo() const override;
    // Without a currency sign, unlike the text of a single order. submitOrderWithCartId sends this
    // text as payableAmount, so changing the format changes the request.
    QString amountText() const override { return QString::number(payableAmount, 'f', 2); }
    // Taken from the first order. The 0 for an empty flow is also the type of a paper order.
    qint64 orderType() const override { return firstOrder() ? firstOrder()->orderType() : 0; }
    QString deliverVendor() const override {
        return firstOrder() ? firstOrder()->deliverVendor() : QString();
    }
    // The field is called presentedBells because this method already has the name of the JSON key.
    qint64 presentBell() const override { return presentedBells; }
    // The pointers stay valid only while orderList keeps the orders.
    QList<const PayableOrder*> subOrders() const override;
};

class GetOrderFlowRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<GetOrderFlowResult>, result, "data.result")
};

// Parsed like the answer to getOrderFlow, with a result of its own. The bells are read from beside
// that result, not from within it.
class SubmitOrderRequest : public GetOrderFlowRequest {
    Q_OBJECT
    JSON_FIELD(qint64, presentBell, "data.presentBell")
};

namespace ZQ50API {
// Paper and electronic flows of one cart are separate requests with separate cache keys.
AsyncTask<Ref<GetOrderFlowRequest>> getOrderFlowWithCartId(const QString& cartId, bool isPaperBook);
// As it was shown: the server refuses another amount, and what the user's other phone has changed since.
AsyncTask<Ref<SubmitOrderRequest>> submitOrderWithCartId(const QString& cartId, bool isPaperBook,
                                                         const GetOrderFlowResult& shown,
                                                         const QString& requestId);
}
