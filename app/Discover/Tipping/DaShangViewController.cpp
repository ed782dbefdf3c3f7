/*
 * Lets the user pick or type an amount and pay it to the person in userBaseInfo. Taps on the
 * offered amounts and typing both end up as the text of inputLingdang, whose change runs
 * keepToDigits and then markPreset. The balance arrives separately, through yueChanged.
 * confirmTapped reads the text, leads to the recharge page if the known balance falls short, and
 * otherwise pays through the business object.
 */
#include "app/Discover/Tipping/DaShangViewController.h"

#include "app/Common/SignInFirst.h"
#include "app/Links/UserPages.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/UIView/GestureSignal.h"
#include "app/ZQFramework/Network/NetworkReturn.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

#include <QRegularExpression>

REGISTER_CLASS(DaShangViewController)

namespace {
const QString bells = "铃铛"; // after each amount on offer
}

Schemes DaShangViewController::schemes() const {
    return {{"userBaseInfo", {Scheme::Required, "UserBaseInfo"}},
            {"digestId", {Scheme::Required, "NSString"}},
            {"cId", {Scheme::Required, "NSString"}}};
}

void DaShangViewController::buildData() {
    business = tips;
    ZQViewController::buildData();
    connect(tips.get(), &DaShangBusiness::yueChanged, this,
            [this] { yueLable->setText(QString("我的余额：%1金铃铛").arg(*tips->yue())); });
    connect(inputLingdang.get(), &UITextView::textChanged, this, &DaShangViewController::keepToDigits);
    for (int index = 0; index < buttonViews.size(); ++index)
        tapGestureSignal(buttonViews[index].get()).subscribe(this, [=, this](auto) {
            // The server may send fewer amounts than there are buttons; a tap on a button without
            // one does nothing.
            if (index < lingdangCount.size()) inputLingdang->setText(lingdangCount[index]);
        });
    // A label that reads "10铃铛" yields "10", the bare number that a tap puts into the input.
    for (const Ref<UILabel>& label : lingdangs) // until the servers have told theirs
        lingdangCount << QString(label->text()).remove(bells);
    loadPresets();
    // Each finished request is a chance to fetch what is still lacking: the amounts until one
    // answer has come, the balance while yue is empty.
    NotificationCenter::shared().addObserver(this, NetworkDidReturnNotification, [this](const Notification&) {
        if (!hasPresets) loadPresets();
        if (!tips->yue()) tips->loadBalance();
    });
}

void DaShangViewController::buildUI() {
    ZQViewController::buildUI();
    if (UIView* bar = navigationBarBackground()) bar->setAlpha(0);
    headerView->setImageWithURL(userBaseInfo->custImg, UIImage::imageNamed("avatar_140x140"));
    targetName->setText(userBaseInfo->nickName);
    vView->setHidden(!isChannelOwner(userBaseInfo->channelOwner));
    markPreset();
}

void DaShangViewController::viewWillAppear(bool animated) {
    ZQViewController::viewWillAppear(animated);
    tips->loadBalance();
}

void DaShangViewController::loadPresets() {
    tips->getDaShang().then(this, [this](const QStringList& amounts) { showPresets(amounts); });
}

void DaShangViewController::showPresets(const QStringList& amounts) {
    hasPresets = true;
    lingdangCount = amounts;
    // The shorter list sets the bound, so neither is read past its end.
    for (int index = 0; index < std::min(amounts.size(), lingdangs.size()); ++index)
        lingdangs[index]->setText(amounts[index] + bells);
    // An amount that is already in the input is kept. Setting the text marks the preset by way of
    // keepToDigits, so only the other branch calls markPreset itself.
    inputLingdang->text().isEmpty() ? inputLingdang->setText(amounts.value(0)) : markPreset();
}

// Runs after each change of the text. Writing the cleaned text back triggers it once more, but
// that second pass finds nothing to change, which ends the recursion.
void DaShangViewController::keepToDigits() {
    constexpr int mostDigits = 6;
    static const QRegularExpression others("[^0-9]");
    const QString typed = inputLingdang->text();
    QString digits = QString(typed).remove(others);
    // True for zeros only, and also when no digit is left (0 == 0), so "0" and "abc" both end as
    // an empty input.
    if (digits.count('0') == digits.size()) digits.clear();
    // The length is checked before the cut: "1234567" brings the message and then becomes
    // "123456".
    if (digits.size() > mostDigits) ZQHUD::alertWithMessage("不能超过999999！", view());
    digits.truncate(mostDigits);
    if (digits != typed) inputLingdang->setText(digits);
    // The newline is looked for in the typed text because the digits have already lost it.
    if (typed.contains('\n')) view()->endEditing();
    markPreset();
}

void DaShangViewController::markPreset() {
    const int amount = inputLingdang->text().toInt();
    for (int index = 0; index < buttonViews.size(); ++index) {
        // A button without an amount gives an empty string and so 0, as does an empty input.
        // Without the test for more than zero those two would match.
        const bool isChosen = amount > 0 && lingdangCount.value(index).toInt() == amount;
        buttonViews[index]->setBackgroundColor(QColor::fromRgbF(1, 1, 1, isChosen ? 0.5 : 0.3));
        buttonViews[index]->setBorderColor(isChosen ? QColor(225, 67, 67, 153) : QColor(255, 255, 255, 128));
    }
}

void DaShangViewController::confirmTapped() {
    const qint64 amount = inputLingdang->text().toLongLong();
    if (amount <= 0 || !isSignedInOrLogIn()) return;
    view()->endEditing();
    // With 100 wanted and a balance of 30, 70 are missing. An unknown balance counts as just
    // enough, which gives 0 and lets the payment go ahead.
    const qint64 missing = amount - tips->yue().value_or(amount); // the server knows in any case
    if (missing > 0) return openRechargeFor({.missing = missing, .inGold = true});

    const auto tell = [=, this](const AsyncTask<>& tip) {
        // A payment that ended without success and without an error is passed on as it is, with no
        // message.
        if (!tip.succeeded()) return tip.error() ? tellRefusal(tip.takeError(), amount) : tip;
        view()->setUserInteractionEnabled(false); // it is still there while it slides away
        ZQRoute::route().dismissView(this);
        return tip;
    };
    const AsyncTask<> payment = tips->rewardWithDigestId(digestId, cId, "WZ", amount);
    // Whoever has left the page meanwhile must still learn that the bells are paid.
    payment.then(nullptr, [](Nothing) { ZQHUD::alertWithMessage("打赏成功，感谢您的支持"); });
    // The button waits for the continued task, which after a refusal can include the new loading
    // of the balance.
    disableWhile(confirm, payment.continueWith(this, tell));
}

// Shows the server's message. Only a lack of bells goes on to the recharge page, and the balance
// is loaded first, because the known one did not stop the payment.
AsyncTask<> DaShangViewController::tellRefusal(const Error& error, qint64 amount) {
    ZQHUD::alertWithMessage(error.message, view());
    if (error.code != DaShangBusiness::tooFewBells) return AsyncTask<>::cancelled();
    return tips->loadBalance().continueWith(this, [=, this](const AsyncTask<>&) {
        // With 100 wanted and 30 there, 70 are asked for. A balance still unknown counts as zero
        // here, so the full amount is asked for, and a balance that now suffices gives 0 instead
        // of a negative number.
        openRechargeFor({.missing = std::max<qint64>(0, amount - tips->yue().value_or(0))});
    });
}

#include "moc_DaShangViewController.cpp"
