/*
 * Shows the membership with its offers, and buys or restores one. loadData runs when the page is
 * built, after a sign-in or a refresh notification and after a payment, and each time replaces the
 * title, the texts and the offer rows. buy and restore both ask for a sign-in first and then share
 * waitForMembership, which reloads the page and tells the user.
 */
#include "app/BookStore/Vip/BuyVipController.h"

#include "app/Common/BuryPoint.h"
#include "app/Common/SignInFirst.h"
#include "app/Services/Library/Monthly/MonthlyChannelRecord.h"
#include "app/Services/Purchases/IapManager.h"
#include "app/Services/Purchases/Notifications.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/services/PhoneStore.h"
#include "platform/ui/UINib.h"

REGISTER_CLASS(VipOfferView)
REGISTER_CLASS(BuyVipController)

void BuyVipController::buildData() {
    business = vip;
    ZQViewController::buildData();
    mayLoadSilently = true;
    BuryPoint::modelWrap().referer = referer;
    // buy and restore may send the user to sign in; the page then reloads for that account.
    for (const QString& name : {UserDidLoginNotification, refreshBellsNotification}) // or a late membership
        NotificationCenter::shared().addObserver(this, name, [this](const Notification&) { loadData({}); });
}

void BuyVipController::buildUI() {
    ZQViewController::buildUI();
    loadData({});
}

void BuyVipController::loadData(const QVariant&) {
    showLoadingWhile(this, vip->loadTerms()).then(this, [this](const BuyVipBusiness::Terms& terms) {
        setTitle(terms.membership->isMember ? "续费VIP" : "开通VIP");
        stateLabel->setText(terms.membership->summary());
        rulesLabel->setText(terms.rules);
        showOffers(terms.offers);
    });
}

void BuyVipController::showOffers(const QList<VipOffer>& offers) {
    // Walks a copy, because removing a row changes the list of subviews. Without this step a
    // reload would add the offers a second time.
    for (const auto& row : QList(offersView->subviews()))
        row->removeFromSuperview();
    // The rows below take their width from offersView, so its layout has to be settled first.
    view()->layoutIfNeeded();
    double y = 0;
    for (const VipOffer& offer : offers) {
        const auto row = UINib::view<VipOfferView>("VipOfferView");
        row->daysLabel->setText(QString("%1天").arg(offer.days));
        // Dividing by 100.0 keeps the cents: 1850 becomes 18.5, where whole numbers would give 18.
        const double yuan = offer.price / 100.0;
        PhoneStore::learnPrice(offer.productId, yuan);
        row->priceLabel->setText(ZQ50Formater::yuanText(yuan));
        // The offer is captured by value, since the tap comes long after the loop and its list are
        // gone.
        connect(row.get(), &VipOfferView::tapped, this, [this, offer] { buy(offer.productId); });
        row->setFrame({0, y, offersView->width(), row->height()});
        row->setAutoresizingMask(UIView::FlexibleWidth);
        offersView->addSubview(row);
        y += row->height();
    }
    // The rows are placed by hand, so the height is set by hand too: three rows of 60 start at 0,
    // 60 and 120 and give 180. Without offers it is 0.
    offersHeight->setConstant(y);
}

void BuyVipController::buy(const QString& productId) {
    // Without a sign-in nothing is bought, and the purchase is not taken up again by itself: the
    // user has to tap once more.
    if (isSignedInOrLogIn())
        waitForMembership(IapManager::defaultIapManager().buyVCWithID(productId), "购买成功");
}

void BuyVipController::restore() {
    if (isSignedInOrLogIn())
        waitForMembership(IapManager::defaultIapManager().restoreVIPTransactions(), "购买已经恢复");
}

// Also when the page has been left, the user is told, and the books on the shelf get their new end.
void BuyVipController::waitForMembership(const AsyncTask<>& payment, const QString& success) {
    // No owner is passed to then, so this step does not depend on the page. The QPointer turns
    // null once the page is deleted, and then just the reload is skipped.
    showLoadingWhile(this, payment).then(nullptr, [page = QPointer(this), success](Nothing) {
        if (page) page->loadData({});
        ZQHUD::alertWithMessage(success);
        MonthlyChannelRecord::shareInstance().loadGetUserChannelBookListJSON();
    });
}

#include "moc_BuyVipController.cpp"
