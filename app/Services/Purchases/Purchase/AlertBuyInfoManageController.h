#pragma once

#include "app/ZQ50API/Wallet/Account.h"
#include "app/ZQ50API/Wallet/Purchase.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "platform/ui/UILabel.h"

// The plain confirmation. Its model is a list of numbers: the balance, the cost and maybe a saving.
class AlertBuyInfoContentView : public AlertContentView {
    Q_OBJECT
    FIELD(Ref<UILabel>, balanceLabel)
    FIELD(Ref<UILabel>, costLabel)
    FIELD(Ref<UIView>, savingRow)
    FIELD(Ref<UILabel>, savingLabel)
public:
    void setModel(const QVariant& model) override;
};

// The choice between two prices.
class AlertPromotionBuyInfoView : public AlertContentView {
    Q_OBJECT
    FIELD(Ref<UILabel>, balanceLabel)
    FIELD(Ref<UILabel>, promotionLabel)
    FIELD(Ref<UILabel>, commonLabel)
    FIELD(Ref<UILabel>, hintLabel)
public:
    enum Choice { PromotionPrice = 1, CommonPrice = 2 };

    void show(const Account& account, const EbookOrderFlowV2Request& order);
    Q_SLOT void choosePromotionPrice() { choose(PromotionPrice); }
    Q_SLOT void chooseCommonPrice() { choose(CommonPrice); }
    Q_SIGNAL void chosen(int choice);

private:
    void choose(Choice choice);
};

// Ask whether to buy. The choice is a Choice, also where there is only one price.
using PriceChosen = std::function<void(int choice)>;
Ref<AlertPopupController> askToBuy(const Account& account, const EbookOrderFlowV2Request& order,
                                   const PriceChosen& chosen);
Ref<AlertPopupController> askToPay(const QVariantList& numbers, const PriceChosen& chosen);
