/*
 * Runs the points store, from loading its rows to exchanging points for an item. A tapped card
 * arrives as an event whose sender is the item; after a check of login and points a pop-up asks,
 * and its button starts the exchange. The rows come from the business as a whole, at the start,
 * after a login and after an exchange. Refusals are told apart by their code, because some need a
 * new list or a pop-up of their own.
 */
#include "app/UserCenter/PointsStore/IntergrationStoreController.h"

#include "app/Common/SignInFirst.h"
#include "app/Links/WebPage.h"
#include "app/Services/WebPages/WebAddress.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Popup/Offering.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Category/NSAttributedString/MultiPart.h"
#include "app/ZQFramework/Category/NSAttributedString/NSTextAttributes.h"
#include "app/ZQFramework/Controller/PassingMessage.h"
#include "app/ZQFramework/Network/Refusals.h"
#include "app/ZQFramework/Notifications.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(IntergrationStoreController)

void IntergrationStoreController::buildData() {
    business = intergrationStoreBusiness;
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    // The business publishes all rows in one model; there is no next page to wait for.
    proxy->showsWholeLists = true;
    // Until a login the band holds words instead of a number, so the rows have to be built again.
    NotificationCenter::shared().addObserver(this, UserDidLoginNotification,
                                             [this](const Notification&) { loadData({}); });
}

void IntergrationStoreController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    tableView->allowsSelection = false; // only the cards in the rows do something
    loadData({});
}

// The cursor is ignored, since each load brings everything.
void IntergrationStoreController::loadData(const QVariant&) {
    showLoading(intergrationStoreBusiness->fetchIntergrationGoodsInfo());
}

ZQPromptMetadata IntergrationStoreController::promptMetadataForError(int code) {
    // Only an empty result has a picture and text here; other codes get blank metadata.
    if (code != emptyResult) return {};
    return {"blank_wodeqianbao_jifen", "暂时没有可以兑换的商品"};
}

void IntergrationStoreController::handleTableCellEvent(const CellEvent& event) {
    const auto goods = refIn<IntergrationGoodsModel>(event.sender);
    // The login is checked before the points: without a profile availablePoints is 0, and a guest
    // would be told about missing points instead.
    if (!goods || !isSignedInOrLogIn()) return;
    // The price is a text and is compared as a number: for "500", 500 points are enough and 499
    // are not. The stored points may be out of date, so the server can still refuse.
    if (IntergrationStoreBusiness::availablePoints() < goods->goodsIntegralValue.toLongLong())
        return showIntergrationNotEnoughAlert();
    confirmExchange(*goods);
}

void IntergrationStoreController::confirmExchange(const IntergrationGoodsModel& goods) {
    NSParagraphStyle centred;
    centred.alignment = NSTextAlignment::Center;
    const auto inColor = [&](const QColor& color) {
        return NSTextAttributes::builder()
            .fontWithName("FZLTHK--GBK1-0", 12)
            .paragraphStyle(centred)
            .textColor(color)
            .attributes;
    };
    const QVariantMap grey = inColor({102, 102, 102});
    const auto question = plainQuestion("兑换确认");
    question->messageLabel->setAttributedText(
        attributeStringWithParts({{"您确定用", grey},
                                  {goods.goodsIntegralValue, inColor({239, 40, 40})},
                                  {"积分兑换“" + goods.goodsName + "”吗？", grey}}));
    // Copies id and price, because goods is a reference that may no longer hold when the button is
    // pressed. The price sent is the one shown in the question, even if the list has been loaded
    // again meanwhile.
    const auto exchange = [this, id = goods.goodsId, price = goods.goodsIntegralValue] {
        buyIntergrationGoodWithGoodId(id, price);
    };
    offerInPopup(this, question, {{"立即兑换", exchange}, {"取消"}});
}

void IntergrationStoreController::buyIntergrationGoodWithGoodId(const QString& goodId, const QString& price) {
    const auto exchange = intergrationStoreBusiness->buyIntergratioinGoodsWithGoodId(goodId, price);
    // continueWith is needed here, since the refusals are handled in the same place as the
    // success.
    keepWhile(this, showLoadingWhile(this, exchange)).continueWith(this, [this](const AsyncTask<>& purchase) {
        const Error refusal = purchase.takeError();
        // Leaves early, so that the pop-up is not followed by the general failure message.
        if (refusal.code == ZQ50API::tooFewPoints) return showIntergrationNotEnoughAlert();
        // Doesn't return: the list is loaded for the new price, and the next line still tells the
        // user why the exchange failed.
        if (refusal.code == Refusal::PriceChanged) loadData({});
        if (!purchase.succeeded()) return tellFailure(refusal);
        ZQHUD::alertWithMessage("兑换成功，快去购买心仪的图书吧");
        // Fetches the points again as well, so the band shows what is left after the exchange.
        loadData({});
    });
}

void IntergrationStoreController::showIntergrationNotEnoughAlert() {
    const auto showRules = [] { openWebPage({.title = "积分规则", .address = WebAddress::pointsRules()}); };
    askInPopup(this, "积分不足", "好东西都是值得付出的，查看怎么获取积分吧！",
               {{"查看积分规则", showRules}, {"下次再说"}});
}

#include "moc_IntergrationStoreController.cpp"
