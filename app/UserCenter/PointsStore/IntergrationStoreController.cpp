#include "app/UserCenter/PointsStore/IntergrationStoreController.h"

#include "app/Common/SignInFirst.h"
#include "app/Links/WebPage.h"
#include "app/Services/WebPages/WebAddress.h"
#include "app/ZQ50UI/Popup/AlertPopupController.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/NSAttributedString/MultiPart.h"
#include "app/ZQFramework/Category/NSAttributedString/NSTextAttributes.h"
#include "app/ZQFramework/Notifications.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(IntergrationStoreController)

void IntergrationStoreController::buildData() {
    business = intergrationStoreBusiness;
    ZQTableContentWithProxyViewController::buildData();
    proxy->showsWholeLists = true;
    NotificationCenter::shared().addObserver(this, UserDidLoginNotification,
                                             [this](const Notification&) { loadData({}); });
}

void IntergrationStoreController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    loadData({});
}

void IntergrationStoreController::loadData(const QVariant&) {
    showLoading(intergrationStoreBusiness->fetchIntergrationGoodsInfo());
}

QString IntergrationStoreController::promptValueOnPromptType(int code, PromptPart part) {
    if (code != emptyResult) return {};
    return QStringList{"blank_wodeqianbao_jifen", "暂时没有可以兑换的商品"}.value(part);
}

void IntergrationStoreController::handleTableCellEvent(const CellEvent& event) {
    const auto goods = refIn<IntergrationGoodsModel>(event.sender);
    if (!goods || !isSignedInOrLogIn()) return;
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
    const NSAttributedString question =
        attributeStringWithParts({{"您确定用", grey},
                                  {goods.goodsIntegralValue, inColor({239, 40, 40})},
                                  {"积分兑换“" + goods.goodsName + "”吗？", grey}});
    confirm({{"title", "兑换确认"},
             {"messageAttr", QVariant::fromValue(question)},
             {"left", "立即兑换"},
             {"right", "取消"}},
            [this, id = goods.goodsId] { buyIntergrationGoodWithGoodId(id); });
}

void IntergrationStoreController::buyIntergrationGoodWithGoodId(const QString& goodId) {
    showLoadingWhile(this, intergrationStoreBusiness->buyIntergratioinGoodsWithGoodId(goodId))
        .continueWith(this, [this](const AsyncTask<>& purchase) {
            if (purchase.error().code == ZQ50API::tooFewPoints) return showIntergrationNotEnoughAlert();
            if (!alertOnFailure(purchase).succeeded()) return;
            ZQHUD::alertWithMessage("兑换成功，快去购买心仪的图书吧");
            loadData({});
        });
}

void IntergrationStoreController::showIntergrationNotEnoughAlert() {
    confirm({{"title", "积分不足"},
             {"message", "好东西都是值得付出的，查看怎么获取积分吧！"},
             {"left", "查看积分规则"},
             {"right", "下次再说"}},
            [] { openWebPage({.title = "积分规则", .address = WebAddress::pointsRules()}); });
}

void IntergrationStoreController::confirm(const QVariantMap& texts, const std::function<void()>& leftTapped) {
    AlertPopupController::showView(
        AlertPopupController::confirmView, texts,
        AlertContentView::buttonCommand(this, [leftTapped](AlertContentView::Button button) {
            if (button == AlertContentView::LeftButton) leftTapped();
        }));
}

#include "moc_IntergrationStoreController.cpp"
