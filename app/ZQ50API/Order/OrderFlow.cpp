/*
 * Works out what the order page shows and what goes back to the server from the parsed records of
 * an order flow. Cart lines and packages are joined by product id: the lines give gifts their
 * prices and products their marks. GetOrderFlowResult then sums or joins what its orders report.
 * The requests at the end fetch such a flow and submit it with the amount and revision that were
 * shown.
 */
#include "app/ZQ50API/Order/OrderFlow.h"

#include "app/ZQ50API/CacheKeys.h"
#include "app/ZQ50API/Cart/Regions.h"
#include "app/ZQFramework/Category/ImageURLFormatter.h"
#include "app/ZQFramework/Category/NSString/UserInfoSecurity.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"

QString ProductList::imageURL() const { return ImageURLFormatter::normalizeCoverURL(imgUrl, true); }
QString ProductList::price() const { return QString::number(bs_price(), 'f', 2); }

double CartItems::bs_price() const {
    // A gift's price wins outright, even when it is 0, which is why validity is tested and not the
    // number.
    if (isExchangeProduct && exchangeProductPrice.isValid()) return exchangeProductPrice.toDouble();
    // A promotion replaces the member price even if it is higher: with salePrice 30, vipPrice 25
    // and promoPrice 28 the result is 28.
    const double forMembers = promoPrice.isValid() ? promoPrice.toDouble() : vipPrice;
    const double exclusive = mobileExclusivePrice ? mobileExclusivePrice->exclusivePrice : 0;
    double lowest = salePrice;
    // An offer of 0 means that there is none. Without the test, a line that has no mobile price
    // would cost nothing.
    for (const double offer : {forMembers, exclusive})
        if (offer) lowest = std::min(lowest, offer);
    return lowest;
}

QString CartItems::imageURL() const { return ImageURLFormatter::normalizeCoverURL(imgUrl, true); }
QString CartItems::price() const { return QString::number(bs_price(), 'f', 2); }

bool OrderAddress::isValidAddress() const {
    // The two phone numbers are joined so that one of them is enough: the sum is empty only if
    // both are. A null string equals "" here, and the quarter isn't required.
    return !QStringList{provinceId, cityId, townId, shipName, shipMb + shipTel, shipAddress}.contains("");
}

QString OrderAddress::smallestRegionId() const {
    // Goes from the smallest region to the largest and takes "0" as unset, like an empty id. With
    // quarterId "0", townId empty and cityId "12" the result is "12".
    for (const QString& id : {quarterId, townId, cityId, provinceId})
        if (!id.isEmpty() && id != "0") return id;
    return {};
}

// An order

void OrderList::setCartItems(const QList<Ref<CartItems>>& lines) {
    cartLines = lines;
    // A gift's price stands in the offer of another line, so all lines must be there before the
    // search starts. If several lines offer the same product, the last one sets the price. A gift
    // that no line offers keeps the price it had.
    for (const Ref<CartItems>& line : lines)
        for (const Ref<ExchangeProductItems>& offer : line->exchangeProductItems)
            for (const Ref<CartItems>& gift : lines)
                if (gift->isExchangeProduct && gift->productId == offer->exchangeProductId)
                    gift->exchangeProductPrice = offer->giftExchangePrice;
}

const QList<Ref<ProductList>>& OrderList::productList() {
    // Collected once and then kept, so cart lines and lacking products must be set before the
    // first call; the marks aren't renewed later.
    if (!knownProducts.isEmpty()) return knownProducts;
    for (const Ref<PackageList>& package : packageList)
        knownProducts += package->productList;
    for (const Ref<ProductList>& product : knownProducts)
        markProduct(*product);
    return knownProducts;
}

void OrderList::markProduct(ProductList& product) const {
    // Generic, because it is used on lacking products as well as on cart lines.
    const auto isSame = [&](const auto& other) { return other->productId == product.productId; };
    product.isOutStock = std::ranges::any_of(prodsLack, isSame);
    const auto line = std::ranges::find_if(cartLines, isSame);
    // Without a matching cart line the two fields below keep their values.
    if (line == cartLines.end()) return;
    product.hasExchangeProduct = !(*line)->exchangeProductItems.isEmpty();
    product.cartItemId = (*line)->itemId;
}

QString OrderList::phoneNumber() const {
    if (!addressDetail) return {};
    const OrderAddress& to = *addressDetail;
    return to.shipMb.isEmpty() ? securityForTel(to.shipTel) : securityForMobile(to.shipMb);
}

QString OrderList::address() const {
    if (!addressDetail) return "";
    const OrderAddress& to = *addressDetail;
    // Four ids of "0" mean that no address has been chosen, so nothing is shown. One other id is
    // enough for the text to be built.
    if (QStringList{to.countryId, to.provinceId, to.cityId, to.townId} == QStringList(4, "0")) return "";
    return QStringList{to.countryName, to.provinceName, to.cityName,
                       townWithQuarter(to.townName, to.quarterName), securityForAddress(to.shipAddress)}
        .join(' ');
}

QString OrderList::deliverPrice() const {
    return orderShippingFee > 0 ? ZQ50Formater::yuanText(orderShippingFee) : "免运费";
}

QString OrderList::shipArriveDateText() const {
    // Only the first package's time is shown, even if there are several.
    const QString arrival = packageList.isEmpty() ? QString() : packageList.first()->sendTime;
    return arrival.isEmpty() ? senderDescription : senderDescription + " 预计" + arrival + "到达";
}

QString OrderList::orderInfo() const {
    // Null says that the order isn't paid online; an online order without packages gives an empty
    // text instead.
    if (payId != onlinePayment) return {};
    QStringList entries;
    for (const Ref<PackageList>& package : packageList)
        entries << package->orderId + ',' + QString::number(package->packagePayableAmount, 'f', 2);
    return entries.isEmpty() ? "" : entries.join(';');
}

QString OrderList::amountText() const {
    // The goods total decides whether there is a text, but the payable amount is what it shows. An
    // order paid in full by a coupon thus still shows its 0.
    return orderBarginTotal ? ZQ50Formater::yuanText(orderPayableAmount) : "";
}

// The flow

QString GetOrderFlowResult::couponInUse() const {
    QString number = couponNumber;
    // The flow's own number comes first, then that of the first order that has one.
    for (const Ref<OrderList>& order : orderList)
        if (number.isEmpty()) number = order->couponNumber;
    return number;
}

QString GetOrderFlowResult::discount() const {
    if (couponAmount > 0) return "已使用";
    return hasCoupon || giftCardMoney > 0 ? "可使用" : "未使用";
}

bool GetOrderFlowResult::isMultiPackage() const {
    return std::ranges::any_of(orderList,
                               [](const Ref<OrderList>& order) { return order->isMultiPackage(); });
}

double GetOrderFlowResult::onlineAmount() const {
    double sum = 0;
    for (const Ref<OrderList>& order : orderList)
        sum += std::max(0.0, order->onlineAmount());
    return sum;
}

QString GetOrderFlowResult::orderInfo() const {
    QStringList infos;
    // Orders paid otherwise must be skipped, since their null text would leave an empty entry
    // between the semicolons.
    for (const Ref<OrderList>& order : orderList)
        if (order->payId == OrderList::onlinePayment) infos << order->orderInfo();
    return infos.join(';');
}

QList<const PayableOrder*> GetOrderFlowResult::subOrders() const {
    QList<const PayableOrder*> orders;
    for (const Ref<OrderList>& order : orderList)
        orders << order.get();
    return orders;
}

QStringList GetOrderFlowResult::productIds() const {
    QStringList ids;
    for (const Ref<OrderList>& order : orderList)
        for (const Ref<ProductList>& product : order->productList())
            ids << product->productId;
    return ids;
}

AsyncTask<Ref<GetOrderFlowRequest>> ZQ50API::getOrderFlowWithCartId(const QString& cartId, bool isPaperBook) {
    // The key tells the two kinds of flow apart: cart "7" gives "getOrderFlow-7-YES" for paper
    // books and "getOrderFlow-7-NO" otherwise.
    return ZQAPI::get<GetOrderFlowRequest>(
        "getOrderFlow", {{"cartId", cartId}, {"isPaperBook", int(isPaperBook)}, {"version", "2"}},
        "getOrderFlow-" + cartId + (isPaperBook ? "-YES" : "-NO"));
}

AsyncTask<Ref<SubmitOrderRequest>> ZQ50API::submitOrderWithCartId(const QString& cartId, bool isPaperBook,
                                                                  const GetOrderFlowResult& shown,
                                                                  const QString& requestId) {
    // The book kind is sent as a word here, but as 1 or 0 in getOrderFlow. The amount is the
    // flow's own text with two decimals, so 59.9 goes out as "59.90".
    return getKeyed<SubmitOrderRequest>("submitOrder", {{"cartId", cartId},
                                                        {"isPaperBook", isPaperBook ? "true" : "false"},
                                                        {"version", "2"},
                                                        {"payableAmount", shown.amountText()},
                                                        {"revision", shown.revision},
                                                        {"requestId", requestId}});
}

#include "moc_FurtherFields.cpp"
#include "moc_OrderFlow.cpp"
