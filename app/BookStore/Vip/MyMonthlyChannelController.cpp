/*
 * Loads the membership each time the page appears, so a purchase made elsewhere shows on return,
 * and passes it to the label, the button and the header.
 */
#include "app/BookStore/Vip/MyMonthlyChannelController.h"

#include "app/Links/UserPages.h"
#include "app/Services/WebPages/WebPageLinks.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(MyMonthlyChannelController)

void MyMonthlyChannelController::buildData() {
    business = vip;
    ZQViewController::buildData();
    mayLoadSilently = true;
}

void MyMonthlyChannelController::viewWillAppear(bool animated) {
    ZQViewController::viewWillAppear(animated);
    loadData({});
}

void MyMonthlyChannelController::loadData(const QVariant&) {
    showLoadingWhile(this, vip->loadMembership()).then(this, [this](const Ref<VipMembershipRequest>& state) {
        // Must be set before totalCountChanged, as totalCountNumber reads it for the header's
        // figure.
        daysLeft = state->daysLeft();
        stateLabel->setText(state->summary());
        buyButton->setTitle(state->isMember ? "续费" : "开通");
        totalCountChanged();
    });
}

void MyMonthlyChannelController::buy() { openVipPurchase(); }

void MyMonthlyChannelController::openVipPage() { WebPageLinks::openVipPage(); }

#include "moc_MyMonthlyChannelController.cpp"
