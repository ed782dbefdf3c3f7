/*
 * Builds the popups that ask before bells are spent and reports the answer as a Choice. askToBuy
 * shows two prices when the order offers them and otherwise reduces the order to a list of numbers
 * for askToPay, which the purchase of a plan uses directly.
 */
#include "app/Services/Purchases/Purchase/AlertBuyInfoManageController.h"

#include "app/Services/Purchases/GoldPromotionBusiness.h"
#include "app/ZQ50UI/Popup/Offering.h"
#include "platform/core/Classes.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(AlertBuyInfoContentView)
REGISTER_CLASS(AlertPromotionBuyInfoView)

void AlertBuyInfoContentView::setModel(const QVariant& model) {
    AlertContentView::setModel(model);
    const QVariantList numbers = model.toList();
    balanceLabel->setText(numbers.value(0).toString() + "铃铛");
    costLabel->setText(numbers.value(1).toString() + "铃铛");
    savingLabel->setText(numbers.value(2).toString() + "铃铛");
    // A missing third number counts as 0, so the row goes and gives up its space: [500, 30] hides
    // it, [500, 30, 6] shows 6铃铛.
    const bool savesNothing = numbers.value(2).toLongLong() <= 0;
    savingRow->setHidden(savesNothing);
    setCollapsed(savingRow.get(), savesNothing);
}

void AlertPromotionBuyInfoView::show(const Account& account, const EbookOrderFlowV2Request& order) {
    balanceLabel->setText(account.balance());
    promotionLabel->setText(QString("%1铃铛").arg(order.payable));
    commonLabel->setText(QString("%1铃铛").arg(order.totalPrice));
    hintLabel->setText(GoldPromotionBusiness::goldPromotionDesc());
}

void AlertPromotionBuyInfoView::choose(Choice choice) {
    // Sent before dismiss, for BellPurchase::askUser takes a close without a choice as declining.
    emit chosen(choice);
    dismiss();
}

Ref<AlertPopupController> askToBuy(const Account& account, const EbookOrderFlowV2Request& order,
                                   const PriceChosen& chosen) {
    if (order.offersTwoPrices()) {
        const auto prices = UINib::view<AlertPromotionBuyInfoView>("AlertPromotionBuyInfoView");
        prices->show(account, order);
        QObject::connect(prices.get(), &AlertPromotionBuyInfoView::chosen, prices.get(), chosen);
        return offerInPopup(nullptr, prices);
    }
    QVariantList numbers{account.total(), order.promotionPrices->promotionProductPrice +
                                              order.promotionPrices->generalProductPrice};
    // With a total price of 36 and 30 payable the saving is 6.
    if (order.hasPromotionPrice()) numbers << order.totalPrice - order.payable;
    return askToPay(numbers, chosen);
}

Ref<AlertPopupController> askToPay(const QVariantList& numbers, const PriceChosen& chosen) {
    const auto content = UINib::view<AlertContentView>("AlertBuyInfoContentView");
    content->setModel(numbers);
    // With one price there is nothing to tell apart, and PromotionPrice makes BellPurchase charge
    // its best price. The first button has no action and so makes no choice.
    const auto pay = [chosen] { chosen(AlertPromotionBuyInfoView::PromotionPrice); };
    return offerInPopup(nullptr, content, {{}, {{}, pay}});
}

#include "moc_AlertBuyInfoManageController.cpp"
