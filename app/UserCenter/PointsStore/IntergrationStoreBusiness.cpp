/*
 * Loads the goods of the points store, after the user's points if somebody is logged in, and
 * publishes both as one list of rows. The points don't travel along the chain: the fetch refreshes
 * the shared UserInfo, and showGoods reads them from there, so it has to run after that fetch. A
 * purchase is a separate request that leaves the rows and the stored points as they are.
 */
#include "app/UserCenter/PointsStore/IntergrationStoreBusiness.h"

#include "app/Common/UserInfo.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "app/ZQFramework/Network/Refusals.h"

// Gives 0 without a profile and for a negative balance: -5 becomes 0, 120 stays 120.
qint64 IntergrationStoreBusiness::availablePoints() {
    const auto& info = UserInfo::sharedInstance().personalInfo;
    return info ? std::max<qint64>(info->integral, 0) : 0;
}

AsyncTask<> IntergrationStoreBusiness::fetchIntergrationGoodsInfo() {
    return askForContent(goodsAfterPoints()).then(this, [this](const Ref<IntergrationGoodsRequest>& answer) {
        // An empty list counts as an error, so that the page can show a prompt for it instead of a
        // band with nothing below.
        if (answer->goodsList.isEmpty()) return setError(emptyError());
        showGoods(answer->goodsList);
    });
}

// The stored points do when the present ones can't be had, unless the login has expired.
AsyncTask<Ref<IntergrationGoodsRequest>> IntergrationStoreBusiness::goodsAfterPoints() {
    if (!UserInfo::isUserLogin()) return ZQ50API::loadIntergrationGoodsList();
    // continueWith also runs after a failure, where then would leave the goods unloaded.
    return UserInfo::getPersonalInfoWithPubId(UserInfo::sharedInstance().userPubId)
        .continueWith(this, [](const AsyncTask<>& points) {
            if (points.takeError().code == Refusal::LoginExpired)
                return AsyncTask<Ref<IntergrationGoodsRequest>>::withError(points.error());
            return ZQ50API::loadIntergrationGoodsList();
        });
}

void IntergrationStoreBusiness::showGoods(const QList<Ref<IntergrationGoodsModel>>& goods) {
    // Without a login the band says so in words, as a 0 would look like a real balance.
    const QString points =
        UserInfo::isUserLogin() ? ZQ50Formater::stringFromUnroundingNumber(availablePoints()) : "未登录";
    CellViewModels rows{
        ZQ50TableViewCellViewModel::modelWithReuseIdentifier("AvaliableIntergrationCell", points)};
    // Goes through the goods in twos: five of them give rows of 2, 2 and 1, since mid stops at the
    // end of the list.
    for (qsizetype first = 0; first < goods.size(); first += 2)
        rows << ZQ50TableViewCellViewModel::modelWithReuseIdentifier(
            "IntergrationItemCell", QVariant::fromValue(goods.mid(first, 2)));
    setModel(QVariant::fromValue(rows));
}

AsyncTask<> IntergrationStoreBusiness::buyIntergratioinGoodsWithGoodId(const QString& goodId,
                                                                       const QString& price) {
    // The key names the action and not the item, so purchases of different goods share it.
    return sendOnce(*this, "buy", [&] { return ZQ50API::buyIntergrationGoodsWithGoodId(goodId, price); })
        .withoutValue();
}

#include "moc_IntergrationStoreBusiness.cpp"
