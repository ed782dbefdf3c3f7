/*
 * Works out texts for the carts' rows and footers from prices and reductions.
 */
#include "app/Cart/Carts/CartViewModels.h"

#include "app/ZQFramework/Category/ZQ50Formater.h"

QString ExchangeGiftHeaderCellViewModel::exchange_price() const {
    const auto& gifts = promotion->gift_list;
    const auto cheapest =
        std::ranges::min_element(gifts, {}, [](const auto& gift) { return gift->exchange_price; });
    // Without gifts min_element gives end, so the price reads 0.00.
    return QString::number(cheapest == gifts.end() ? 0 : (*cheapest)->exchange_price, 'f', 2);
}

// With 3000 bells and 5 yuan off, 2500 are payable and this gives (￥25.00).
QString CartTotal::subTitle() const { return isReduced() ? "(￥" + totalRMB() + ")" : ""; }

QString CartTotal::thirdTitle() const {
    return isReduced() ? "已优惠：" + ZQ50Formater::yuanText(reducePrice) : "折合：￥" + totalRMB();
}

#include "moc_CartViewModels.cpp"
