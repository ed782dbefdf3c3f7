/*
 * Asks the server for the recharge options and keeps them as the model, whose change makes the
 * recharge page draw them. The page then has optionsCovering drop those that are too small.
 */
#include "app/UserCenter/Wallet/Recharge/RechargeBusiness.h"

#include "app/Common/UserInfo.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Network/Refusals.h"
#include "app/ZQFramework/Network/ZQAPI.h"

AsyncTask<> RechargeBusiness::loadGetDeposit() {
    return ask(ZQ50API::loadGetDepositShowView(), "options")
        .then(this,
              [this](const Ref<RechargeRequest>& answer) {
                  setError({});
                  setModel(QVariant::fromValue(answer->activityInfos));
              })
        .continueWithError(this, [this](const AsyncTask<>& load) {
            const Error error = load.takeError();
            if (!error) return;
            // No error is set for an expired login: a user is logged out, a guest logged in again,
            // and the page loads anew when TouristLoginFinish reports success.
            if (error.code == Refusal::LoginExpired)
                return UserInfo::isUserLogin() ? UserInfo::userLogout() : UserInfo::touristsLogin();
            setError(error);
            if (error.domain == ZQAPI::domain)
                ZQHUD::alertWithMessage(error.message); // more than the prompt says
        });
}

RechargeBusiness::Options RechargeBusiness::optionsCovering(const Options& all, qint64 needMoney,
                                                            bool onlyGold) {
    Options enough = all;
    enough.removeIf([&](const Ref<ActivityInfos>& option) {
        // For a needMoney of 1500, an option of 1000 gold and 600 silver bells stays with 1600,
        // but goes under onlyGold unless it is the last.
        const qint64 bells = option->depositReadPrice + (onlyGold ? 0 : option->depositGiftReadPrice);
        return option != all.last() && bells < needMoney;
    });
    return enough;
}

#include "moc_RechargeBusiness.cpp"
