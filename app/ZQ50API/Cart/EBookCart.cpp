/*
 * Works out which promotion tier a total has reached, what is left to pay and the texts that say
 * so, and normalizes cover addresses.
 */
#include "app/ZQ50API/Cart/EBookCart.h"

#include "app/ZQFramework/Category/ImageURLFormatter.h"

void PromotionModel::calculatePromotionPrice() {
    const auto yuan = [](double amount) { return QString::number(amount, 'f', 2); };
    const bool applies = totalPrice > 0 && !tips.isEmpty();
    qsizetype reached = 0;
    // Relies on the tiers rising: with tiers at 100 and 200 yuan, a total of 120 stops at reached
    // = 1.
    while (applies && reached < tips.size() && totalPrice >= tips[reached]->minRMBPrice())
        ++reached;
    // value() gives null outside the list, so there may be no tier or no next one.
    const Ref<PromotionTips> tier = tips.value(reached - 1), next = tips.value(reached);

    payable = totalPrice - (tier ? tier->discountedRMBPrice() : 0);
    setHeadPromotionDesc(tier ? QString("“%1”，已优惠%2元").arg(tier->tip, yuan(tier->discountedRMBPrice()))
                              : "");
    if (!applies)
        setFootPromotionDesc("参加满额减活动，享受铃铛优惠");
    else if (!next)
        setFootPromotionDesc("已享受最高的优惠");
    else
        setFootPromotionDesc(
            QString("再买%1元，可享受“%2”").arg(yuan(next->minRMBPrice() - totalPrice), next->tip));
}

QString Products::imageURL() const { return ImageURLFormatter::normalizeCoverURL(coverPic, false); }

#include "moc_EBookCart.cpp"
