#include "app/Services/Purchases/Purchase/AlertBuyInfoManageController.h"

#include "app/Services/Purchases/GoldPromotionBusiness.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"
#include "platform/core/Tuple.h"
#include "platform/ui/UINib.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(AlertBuyInfoContentView)
REGISTER_CLASS(AlertPromotionBuyInfoView)

void AlertBuyInfoContentView::setModel(const QVariant& model) {
    AlertContentView::setModel(model);
    const QVariantList numbers = model.toList();
    balanceLabel->setText(numbers.value(0).toString() + "铃铛");
    costLabel->setText(numbers.value(1).toString() + "铃铛");
    savingLabel->setText(numbers.value(2).toString() + "铃铛");
    const bool savesNothing = numbers.value(2).toLongLong() <= 0;
    savingRow->setHidden(savesNothing);
    setCollapsed(savingRow.get(), savesNothing);
}

void AlertPromotionBuyInfoView::setModel(const QVariant& model) {
    AlertContentView::setModel(model);
    const auto info = refIn<BuyInfoModel>(model);
    if (!info) return;
    balanceLabel->setText(info->accountInfo->balance());
    promotionLabel->setText(QString("%1铃铛").arg(info->orderRequest->payable));
    commonLabel->setText(QString("%1铃铛").arg(info->orderRequest->totalPrice));
    hintLabel->setText(GoldPromotionBusiness::goldPromotionDesc());
}

void AlertPromotionBuyInfoView::choose(Choice choice) {
    const Ref<AlertPromotionBuyInfoView> self(this);
    if (command) command->execute(QVariant::fromValue(Tuple::of(int(choice))));
    dismissControllerWithTitle("price");
}

Ref<AlertPopupController> AlertBuyInfoManageController::initWithBuyInfo(const Ref<BuyInfoModel>& info) {
    const EbookOrderFlowV2Request& flow = *info->orderRequest;
    if (flow.offersTwoPrices())
        return make<AlertBuyInfoManageController>(UINib::view<AlertContentView>("AlertPromotionBuyInfoView"),
                                                  QVariant::fromValue(info), info->selectCommand);
    QVariantList numbers{info->accountInfo->total(), flow.promotionPrices->promotionProductPrice +
                                                         flow.promotionPrices->generalProductPrice};
    if (flow.hasPromotionPrice()) numbers << flow.totalPrice - flow.payable;
    return initWithAlertContentView(AlertBuyInfoContentView::position, numbers, info->selectCommand);
}

#include "moc_AlertBuyInfoManageController.cpp"
