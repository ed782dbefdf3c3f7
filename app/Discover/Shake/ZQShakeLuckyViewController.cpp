/*
 * Asks the user about one prize and carries out the answer. A prize that waits for its claim gets
 * a button to take it, others only one to confirm. Taking or giving up goes to the server, and the
 * reply decides whether the stored prize is forgotten and whether the pop-up closes or stays for
 * another try. The two blocks tell the page behind it what was won and that the question is
 * settled.
 */
#include "app/Discover/Shake/ZQShakeLuckyViewController.h"

#include "app/Common/ZQGlobal.h"
#include "app/Discover/Shake/UnclaimedPrize.h"
#include "app/Discover/Shake/ZQPersonShakeGiftView.h"
#include "app/ZQ50UI/Popup/ZQPopUpViewController.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Classes.h"
#include "platform/ui/input/DeskKeys.h"

REGISTER_CLASS(ZQShakeLuckyViewController)

namespace {
using Prize = ZQPersonShakeGiftModel;
}

void ZQShakeLuckyViewController::buildUI() {
    view()->setBackgroundColor(QColor::fromRgbF(0, 0, 0, 0.6));
    const Prize::Kind kind = giftModel->kind();
    const bool onlyConfirms = !giftModel->waitsForClaim();
    confirmButton->setHidden(!onlyConfirms);
    getButton->setHidden(onlyConfirms);
    // Waiting bells can at first only be taken; giving them up is offered once a claim has failed.
    letGiveUp(!onlyConfirms && kind != Prize::SilverBell);
    setAnswersByKeys(*view(), onlyConfirms ? confirmButton.get() : getButton.get());
    setWayOut(*view(), this, [this] { leave(); });
    if (kind != Prize::Unknown) addResultView();
}

// A prize that waits is offered again at the next shake, or at the next start.
void ZQShakeLuckyViewController::leave() {
    if (!luckyImageView->isUserInteractionEnabled()) return; // it has been answered
    // Leaving a waiting prize skips changeBoolBlock, so the shake page keeps its prizePage and can
    // show it again. A prize without a claim counts as confirmed.
    giftModel->waitsForClaim() ? dismissPopUpViewController(this, PopUpAnimation::Fade) : confirm();
}

void ZQShakeLuckyViewController::letGiveUp(bool mayGiveUp) {
    constexpr double besideGivingUp = -64;
    giveUpButton->setHidden(!mayGiveUp);
    getButtonOffset->setConstant(mayGiveUp ? besideGivingUp : 0);
}

void ZQShakeLuckyViewController::addResultView() {
    const bool isSmall = giftModel->kind() == Prize::SilverBell || giftModel->kind() == Prize::OneTime;
    const auto result =
        make<ZQPersonShakeGiftView>(isSmall ? QRectF(67.5, 103, 190, 56) : QRectF(37.5, 88, 240, 80));
    result->setModel(QVariant::fromValue(giftModel));
    luckyImageView->addSubview(result);
}

void ZQShakeLuckyViewController::confirm() {
    // These bells need no claim, so no reply of the server will announce them later.
    if (giftModel->kind() == Prize::SilverBell) announcePrize();
    dismissPopUpVC();
}

void ZQShakeLuckyViewController::bingdingEBookOrBell(bool receives) {
    luckyImageView->setUserInteractionEnabled(false); // a second claim would be told that the prize is lost
    ShakeBusiness::receiveOrGiveUp(*giftModel, receives).continueWith(this, [=, this](const auto& sent) {
        const RawAnswer answer = sent.result();
        const bool hasFailed = sent.error() || !answer.code;
        // Giving up forgets the prize even if the request failed. A claim forgets it only once the
        // server has answered, whether it agreed or not, so that a failed one can be repeated
        // after a restart.
        if (!receives || !hasFailed) UnclaimedPrize::forget();
        if (hasFailed) {
            ZQHUD::alertWithMessage(sent.error() ? sent.takeError().message : "请求失败", view());
            if (!receives) return closeSoon();
            luckyImageView->setUserInteractionEnabled(true); // it can be claimed again
            return letGiveUp(true);
        }
        if (!answer.isAccepted()) {
            ZQHUD::alertWithMessage("奖品被火星人拿走了，太倒霉了~", view());
            return closeSoon();
        }
        if (!receives) return dismissPopUpVC();
        ZQHUD::alertWithMessage("领奖成功", view());
        announcePrize();
        closeSoon();
    });
}

void ZQShakeLuckyViewController::announcePrize() {
    const bool isBook = giftModel->kind() == Prize::EBook;
    // An empty number reads as 0, so the first book stores "1". It is stored before the block is
    // called, because the shake page reads it there to redraw its marks.
    const int before = ZQGlobal::getNewShakeEBookNumber().toInt();
    if (isBook) ZQGlobal::setNewShakeEBookNumber(QString::number(before + 1));
    if (changeStateNewBlock) changeStateNewBlock(!isBook, isBook ? std::max(before, 1) : 0);
}

void ZQShakeLuckyViewController::closeSoon() {
    // The delay leaves time to read the message; the buttons' parent stays disabled meanwhile.
    mainQueueAfter(1.6, this, [this] { dismissPopUpVC(); });
}

void ZQShakeLuckyViewController::dismissPopUpVC() {
    if (changeBoolBlock) changeBoolBlock();
    dismissPopUpViewController(this, PopUpAnimation::Fade);
}

#include "moc_ZQShakeLuckyViewController.cpp"
