#pragma once

#include "app/ZQ50API/Wallet/Account.h"
#include "app/ZQ50API/Wallet/Purchase.h"
#include "app/ZQ50UI/Popup/AlertPopupController.h"
#include "platform/ui/UILabel.h"

// One purchase that is to be confirmed.
class BuyInfoModel : public Object {
    Q_OBJECT
    FIELD(Ref<Command>, selectCommand)
    FIELD(Ref<Account>, accountInfo)
    FIELD(Ref<EbookOrderFlowV2Request>, orderRequest)
};

// The plain confirmation. Its model is a list of numbers: the balance, the cost and maybe a saving.
class AlertBuyInfoContentView : public AlertContentView {
    Q_OBJECT
    FIELD(Ref<UILabel>, balanceLabel)
    FIELD(Ref<UILabel>, costLabel)
    FIELD(Ref<UIView>, savingRow)
    FIELD(Ref<UILabel>, savingLabel)
public:
    static constexpr int position = 1;
    void setModel(const QVariant& model) override;
};

// The choice between two prices. Its model is a BuyInfoModel; a price executes the command with (Choice).
class AlertPromotionBuyInfoView : public AlertContentView {
    Q_OBJECT
    FIELD(Ref<UILabel>, balanceLabel)
    FIELD(Ref<UILabel>, promotionLabel)
    FIELD(Ref<UILabel>, commonLabel)
    FIELD(Ref<UILabel>, hintLabel)
public:
    enum Choice { PromotionPrice = 1, CommonPrice = 2 };

    void setModel(const QVariant& model) override;
    Q_SLOT void choosePromotionPrice() { choose(PromotionPrice); }
    Q_SLOT void chooseCommonPrice() { choose(CommonPrice); }

private:
    void choose(Choice choice);
};

class AlertBuyInfoManageController : public AlertPopupController {
    Q_OBJECT
public:
    using AlertPopupController::AlertPopupController;
    static Ref<AlertPopupController> initWithBuyInfo(const Ref<BuyInfoModel>& info); // the caller shows it
};
