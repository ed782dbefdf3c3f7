#include "app/UserCenter/Wallet/Pages/CardControllers.h"

#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Route/UILink.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQTicketAndCardActiveController)
REGISTER_CLASS(ZQMyGiftCardController)
REGISTER_CLASS(ZQMyGiftTicketController)

Schemes ZQTicketAndCardActiveController::schemes() const {
    return {{"activeType", {Scheme::Optional, "NSNumber"}}, {"activeCommand", {Scheme::Optional, "id"}}};
}

void ZQTicketAndCardActiveController::buildUI() {
    ZQViewController::buildUI();
    if (activeType == GiftCard) setTitle("激活礼品卡");
    if (activeType == Ticket) setTitle("激活礼券");
}

void ZQTicketAndCardActiveController::submit() {
    const QString number = txtCardNum->text(), password = txtPwd->text();
    if (number.isEmpty() || password.isEmpty()) return void(ZQHUD::alertWithMessage("卡号与密码不能为空"));
    if (activeType != GiftCard && activeType != Ticket) return;
    const AsyncTask<> activation = activeType == GiftCard
                                       ? cards->activeGiftCardWithCardNum(number, password)
                                       : cards->activeGiftTicketWithTicketNum(number, password);
    alertOnFailure(coverScreenWhile(this, activation)).then(this, [this](Nothing) {
        const Ref<ZQTicketAndCardActiveController> self(this);
        ZQHUD::alertWithMessage(title() + "成功");
        navigationController()->popViewController(true);
        if (activeCommand) activeCommand->execute();
        if (successBlock) successBlock();
    });
}

QString CardListController::promptValueOnPromptType(int code, PromptPart part) {
    if (code != emptyResult) return {};
    return QStringList{"blank_wodeqianbao_kaquan", "暂时没有可用的卡券~"}.value(part);
}

void CardListController::openActivation(ZQTicketAndCardActiveController::Type type) {
    const auto page = instantiateController("sb://UserCenter_Manage/ZQTicketAndCardActiveController");
    qobject_cast<ZQTicketAndCardActiveController*>(page.get())->successBlock = [list = QPointer(this)] {
        if (list) list->loadData({});
    };
    ZQRoute::route().pushView(page, {{"activeType", int(type)}});
}

#include "moc_CardControllers.cpp"
