/*
 * Activates a gift card or a ticket from its number and password, and reloads the list once that
 * has worked. The form checks the input, then the kind, then the login, and only then sends.
 * Success closes the form and completes activated, the task through which the outcome is told.
 */
#include "app/UserCenter/Wallet/Pages/CardControllers.h"

#include "app/Common/SignInFirst.h"
#include "app/Links/UserPages.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/ui/UILabel.h"

REGISTER_CLASS(ZQTicketAndCardActiveController)
REGISTER_CLASS(ZQMyGiftCardController)
REGISTER_CLASS(ZQMyGiftTicketController)

namespace {
// Within the field, so that a tap on its name is one on it.
void nameField(UITextField& field, const QString& name) {
    const auto label = make<UILabel>(QRectF(0, 0, 55, 50));
    label->setText(name);
    label->setFont(field.font());
    field.setLeftView(label);
}
}

Schemes ZQTicketAndCardActiveController::schemes() const {
    return {{"activeType", {Scheme::Optional, "NSNumber"}}, {"activated", {Scheme::Optional, "id"}}};
}

void ZQTicketAndCardActiveController::buildUI() {
    ZQViewController::buildUI();
    // For any other kind the title isn't set here, and submit sends nothing.
    if (activeType == CardKind::GiftCard) setTitle("激活礼品卡");
    if (activeType == CardKind::Ticket) setTitle("激活礼券");
    nameField(*txtCardNum, "卡号");
    nameField(*txtPwd, "密码");
    txtCardNum->becomeFirstResponder();
}

void ZQTicketAndCardActiveController::submit() {
    // simplified turns tabs and line breaks into spaces, so that removing spaces clears them too:
    // " 1234  5678 " becomes "12345678". The password loses only its outer blanks, since inner
    // ones may belong to it.
    const QString number = txtCardNum->text().simplified().remove(" "), password = txtPwd->text().trimmed();
    if (number.isEmpty() || password.isEmpty()) return void(ZQHUD::alertWithMessage("卡号与密码不能为空"));
    if (activeType != CardKind::GiftCard && activeType != CardKind::Ticket) return;
    if (!isSignedInOrLogIn()) return; // the login may have run out meanwhile
    const AsyncTask<> activation = activeType == CardKind::GiftCard
                                       ? cards->activeGiftCardWithCardNum(number, password)
                                       : cards->activeGiftTicketWithTicketNum(number, password);
    // This part runs on success alone; after an error the form stays open with what was typed.
    keepWhile(this, coverScreenWhile(this, activation)).then(this, [this](Nothing) {
        // The title names the kind, so a gift card gives "激活礼品卡成功".
        ZQHUD::alertWithMessage(title() + "成功");
        ZQRoute::route().popView(this);
        activated.complete();
    });
}

ZQPromptMetadata CardListController::promptMetadataForError(int code) {
    if (code != emptyResult) return {};
    return {"blank_wodeqianbao_kaquan", "暂时没有可用的卡券~"};
}

// The list is loaded anew rather than extended, because the total changes along with the rows.
void CardListController::openActivation(int kind) {
    activateCard(kind).then(this, [this](Nothing) { loadData({}); });
}

#include "moc_CardControllers.cpp"
