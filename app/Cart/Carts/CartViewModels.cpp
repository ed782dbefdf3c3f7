#include "app/Cart/Carts/CartViewModels.h"

#include "app/ZQFramework/Category/ZQ50Formater.h"

QString ExchangeGiftHeaderCellViewModel::exchange_price() const {
    double lowest = 0;
    for (const Ref<Gift>& gift : promotion->gift_list)
        if (lowest == 0 || lowest > gift->exchange_price) lowest = gift->exchange_price;
    return ZQ50Formater::stringForPrice(lowest);
}

QString CartTotal::subTitle() const { return isReduced() ? "(￥" + totalRMB() + ")" : ""; }

QString CartTotal::thirdTitle() const {
    return isReduced() ? "已优惠：" + ZQ50Formater::yuanText(reducePrice) : "折合：￥" + totalRMB();
}

#include "moc_CartViewModels.cpp"
