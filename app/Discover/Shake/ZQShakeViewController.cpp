#include "app/Discover/Shake/ZQShakeViewController.h"

#include "app/Common/AudioManager.h"
#include "app/Common/ZQGlobal.h"
#include "app/Discover/Shake/ZQShakeLuckyViewController.h"
#include "app/Links/MyLists.h"
#include "app/Links/ShelfPages.h"
#include "app/Shared/Sharing/ShareInfo.h"
#include "app/Shared/Sharing/SharePopupController.h"
#include "app/ZQ50UI/Popup/ZQPopUpViewController.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/network/Reachability.h"
#include "platform/ui/CAAnimation.h"
#include "platform/ui/UINavigationController.h"

#include <numbers>

REGISTER_CLASS(ZQShakeViewController)

namespace {
const QString rattle = "praySticks.mp3";

UIImage rattlingSticks() {
    const UIImage upright = UIImage::imageNamed("iPhone_shake_pray");
    return UIImage::animatedImage({UIImage::imageNamed("iPhone_shake_pray_left"), upright,
                                   UIImage::imageNamed("iPhone_shake_pray_right"), upright},
                                  0.36);
}
}

ZQShakeViewController::~ZQShakeViewController() {
    if (isRattling) AudioManager::getAudioManager().stopSound(rattle);
}

void ZQShakeViewController::buildUI() {
    ZQViewController::buildUI();
    rockPhone();
    showMarks();
    showSoundButton();
    if (Reachability::shared().isReachable()) return void(requestSurplusShakeNumber());
    ZQHUD::alertWithMessage("世界上最远的距离是我在这里,但网络不在!", view());
}

void ZQShakeViewController::rockPhone() {
    const QRectF place = phoneImageView->frame();
    phoneImageView->layer()->setAnchorPoint({0.5, 1});
    phoneImageView->setFrame(place);
    const auto rock = make<CABasicAnimation>("transform.rotation", 0.0, std::numbers::pi / 8);
    rock->duration = 0.4;
    rock->timing = TimingCurve::easeInOut();
    rock->autoreverses = true;
    rock->repeatCount = CAAnimation::endless;
    phoneImageView->layer()->addAnimation(rock, "rock");
}

void ZQShakeViewController::showMarks() {
    shakeNewBookNumLabel->setText(ZQGlobal::getNewShakeEBookNumber());
    shakeNewBookNumLabel->setHidden(shakeNewBookNumLabel->text().isEmpty());
    newImageView->setHidden(!ZQGlobal::getShakeBellStatus());
}

void ZQShakeViewController::showSoundButton() {
    const bool isOff = ZQGlobal::isShakeSoundOff();
    const QString image = isOff ? "iPhone_shake_noMusic" : "iPhone_shake_music";
    soundButton->setImage(UIImage::imageNamed(image));
    soundButton->setImage(UIImage::imageNamed(image + "_pressed"), UIControl::Highlighted);
    soundButton->accessibilityLabel = isOff ? "打开声音" : "关闭声音";
}

void ZQShakeViewController::viewWillAppear(bool animated) {
    ZQViewController::viewWillAppear(animated);
    navigationController()->setNavigationBarHidden(true, animated);
}

void ZQShakeViewController::viewDidAppear(bool animated) {
    ZQViewController::viewDidAppear(animated);
    becomeFirstResponder();
}

void ZQShakeViewController::viewWillDisappear(bool animated) {
    ZQViewController::viewWillDisappear(animated);
    resignFirstResponder();
    if (UINavigationController* navigation = ZQRoute::route().navigationController())
        navigation->setNavigationBarHidden(false, animated);
}

// Drawing

AsyncTask<> ZQShakeViewController::requestSurplusShakeNumber() {
    return lottery->loadDrawsLeft().continueWith(this, [this](const AsyncTask<RawAnswer>& count) {
        const RawAnswer answer = count.result();
        if (answer.isAccepted()) {
            takeDrawsLeft(answer);
            return AsyncTask<>::withValue({});
        }
        if (count.error() || !answer.whole.isEmpty())
            ZQHUD::alertWithMessage(answer.message.isEmpty() ? "初始化失败" : answer.message, view());
        return AsyncTask<>::cancelled();
    });
}

void ZQShakeViewController::takeDrawsLeft(const RawAnswer& answer) {
    canShakeNum = answer.data["canDoNum"].toInt();
    numberLabel->setText(QString::number(*canShakeNum));
}

void ZQShakeViewController::motionBegan() {
    if (!canShakeNum) return void(requestSurplusShakeNumber().then(this, [this](Nothing) { motionBegan(); }));
    if (*canShakeNum <= 0) {
        ZQHUD::alertWithMessage("sorry，今天您的摇奖机会已用完！", view());
        return;
    }
    if (isShaking) return;
    setShaking(true);
    setRattling(true);
    mainQueueAfter(1.5, this, [this] {
        lottery->draw().continueWith(this, [this](const AsyncTask<RawAnswer>& draw) { takeDraw(draw); });
    });
}

void ZQShakeViewController::takeDraw(const AsyncTask<RawAnswer>& draw) {
    setRattling(false);
    const RawAnswer answer = draw.result();
    if (!answer.isAccepted()) {
        const bool isBlank = draw.succeeded() && answer.whole.isEmpty();
        if (!isBlank)
            ZQHUD::alertWithMessage(draw.succeeded() ? "奖品正在火速调集中,请您稍后再试!"
                                                     : "摇奖被火星人干扰了一下,换只手继续摇!",
                                    view());
        mainQueueAfter(isBlank ? 0.8 : 1.0, this, [this] { setShaking(false); });
        return;
    }
    takeDrawsLeft(answer);
    const auto prize = ZQPersonShakeGiftModel::initWithDictionary(answer.data);
    const bool hasOutcome = prize->lotteryStatus == ZQPersonShakeGiftModel::Lost ||
                            prize->lotteryStatus == ZQPersonShakeGiftModel::Won;
    hasOutcome ? showLuckyViewControllerWithModel(prize) : setShaking(false);
}

void ZQShakeViewController::setRattling(bool rattles) {
    isRattling = rattles;
    prayImageView->setImage(rattles ? rattlingSticks() : UIImage::imageNamed("iPhone_shake_pray"));
    AudioManager& sounds = AudioManager::getAudioManager();
    rattles && !ZQGlobal::isShakeSoundOff() ? sounds.playSound(rattle, true, 1) : sounds.stopSound(rattle);
}

void ZQShakeViewController::setShaking(bool shakes) {
    isShaking = shakes;
    backButton->setEnabled(!shakes);
}

void ZQShakeViewController::showLuckyViewControllerWithModel(const Ref<ZQPersonShakeGiftModel>& prize) {
    const auto popUp = make<ZQShakeLuckyViewController>();
    popUp->giftModel = prize;
    popUp->changeBoolBlock = [page = QPointer(this)] {
        if (page) page->setShaking(false);
    };
    popUp->changeStateNewBlock = [page = QPointer(this)](bool newBells, int) {
        if (newBells) ZQGlobal::setShakeBellStatus(true);
        if (page) page->showMarks();
    };
    setPopUpViewSize(popUp.get(), view()->size());
    showPopUpViewController(this, popUp, PopUpAnimation::Fade, false);
}

// Buttons

void ZQShakeViewController::offSoundAction() {
    ZQGlobal::setShakeSoundIsOff(!ZQGlobal::isShakeSoundOff());
    showSoundButton();
    setRattling(isRattling);
}

void ZQShakeViewController::shareActioin() {
    const auto info = make<ShareInfo>();
    info->moduleType = ContentKind::Application;
    info->title =
        "Velmora摇一摇,越摇越给力!精美电子书、丰富铃铛、更多礼品快到碗里来,主人们快来试试手气,把我领回去!";
    SharePopupController::shareController().shareWithInfo(info, this);
}

void ZQShakeViewController::jumpToEBookViewAction() {
    ZQGlobal::setNewShakeEBookNumber("");
    showMarks();
    openCloudShelf();
}

void ZQShakeViewController::jumpToBellViewAction() {
    ZQGlobal::setShakeBellStatus(false);
    showMarks();
    MyLists::openBells();
}

void ZQShakeViewController::backToSuperView() { ZQRoute::route().popView(this); }

#include "moc_ZQShakeViewController.cpp"
