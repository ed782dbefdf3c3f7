/*
 * Lets the user draw prizes by a shake or a tap. The number of draws left must be known first, so
 * a shake that finds it missing requests it and then runs again. A draw locks the page, rattles
 * for a while, asks the server and hands the answer to takeDraw, which updates the number, stores
 * a prize that waits for its claim and opens the pop-up. While prizePage is set, a shake brings
 * back that pop-up instead of drawing anew.
 */
#include "app/Discover/Shake/ZQShakeViewController.h"

#include "app/Common/AudioManager.h"
#include "app/Common/ZQGlobal.h"
#include "app/Discover/Shake/UnclaimedPrize.h"
#include "app/Links/MyLists.h"
#include "app/Links/ShelfPages.h"
#include "app/Shared/Sharing/ShareInfo.h"
#include "app/Shared/Sharing/SharePopupController.h"
#include "app/ZQ50UI/Popup/ZQPopUpViewController.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/UIView/GestureSignal.h"
#include "app/ZQFramework/Controller/SilentLoad.h"
#include "app/ZQFramework/Network/NetworkReturn.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/network/Reachability.h"
#include "platform/ui/CAAnimation.h"
#include "platform/ui/UINavigationController.h"

#include <numbers>

REGISTER_CLASS(ZQShakeViewController)

namespace {
const QString rattle = "praySticks.mp3";

// The upright picture appears twice so that the sticks pass the middle in both directions. The
// four pictures share 0.36 seconds, 0.09 each.
UIImage rattlingSticks() {
    const UIImage upright = UIImage::imageNamed("iPhone_shake_pray");
    return UIImage::animatedImage({UIImage::imageNamed("iPhone_shake_pray_left"), upright,
                                   UIImage::imageNamed("iPhone_shake_pray_right"), upright},
                                  0.36);
}
}

ZQShakeViewController::~ZQShakeViewController() {
    // The sound is played by a shared manager, not by this page, and could go on after the page is
    // gone.
    if (isRattling) AudioManager::getAudioManager().stopSound(rattle);
}

void ZQShakeViewController::buildUI() {
    ZQViewController::buildUI();
    rockPhone();
    showMarks();
    showSoundButton();
    mayLoadSilently = true;
    tapGestureSignal(view()).subscribe(this, [this](auto*) {
        // A tap on the page asks for the number again only while it is unknown, as after a failed
        // request.
        if (!canShakeNum) loadData({});
    });
    if (Reachability::shared().isReachable()) return loadData({});
    awaitNetwork();
    ZQHUD::alertWithMessage("世界上最远的距离是我在这里,但网络不在!", view());
}

void ZQShakeViewController::rockPhone() {
    // Moving the anchor point to the bottom edge would shift the picture, so its frame is saved
    // and set again. The phone then turns about its foot.
    const QRectF place = phoneImageView->frame();
    phoneImageView->layer()->setAnchorPoint({0.5, 1});
    phoneImageView->setFrame(place);
    // It leans up to 22.5 degrees, 0.4 seconds there and 0.4 back, without end.
    const auto rock = make<CABasicAnimation>("transform.rotation", 0.0, std::numbers::pi / 8);
    rock->duration = 0.4;
    rock->timing = TimingCurve::easeInOut();
    rock->autoreverses = true;
    rock->repeatCount = CAAnimation::endless;
    phoneImageView->layer()->addAnimation(rock, "rock");
}

void ZQShakeViewController::showMarks() {
    // An empty text means no new books and hides the label; opening the shelf stores just that.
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
    // Motion events go to the first responder, so without this the page would not hear a shake.
    becomeFirstResponder();
    // A stored prize gets a new pop-up only if none is held. Otherwise the held one is shown
    // again, such as after a page that had covered it.
    if (const auto unclaimed = UnclaimedPrize::load(); unclaimed && !prizePage)
        return showLuckyViewControllerWithModel(unclaimed);
    showPrize();
}

void ZQShakeViewController::viewWillDisappear(bool animated) {
    ZQViewController::viewWillDisappear(animated);
    resignFirstResponder();
    // A page from outside covers the prize, too.
    if (popUpViewController(this)) dismissPopUpViewController(this, PopUpAnimation::None);
    if (UINavigationController* navigation = ZQRoute::route().navigationController())
        navigation->setNavigationBarHidden(false, animated);
}

// Drawing

AsyncTask<> ZQShakeViewController::requestSurplusShakeNumber() {
    return lottery->loadDrawsLeft().continueWith(this, [this](const AsyncTask<RawAnswer>& count) {
        const RawAnswer answer = count.result();
        // A missing number would read as 0 and look like a day without draws left, so it is
        // treated as a failure.
        if (answer.isAccepted() && answer.data.contains("canDoNum")) {
            takeDrawsLeft(answer);
            return AsyncTask<>::withValue({});
        }
        // The server's own words are shown only for a refusal that arrived without an error; other
        // failures get the general text.
        const bool isExplained = !count.takeError() && !answer.isAccepted() && !answer.message.isEmpty();
        const QString reason =
            isExplained ? answer.message : "没能取得今天的摇奖次数，点一下屏幕或再摇一次试试";
        if (!count.isCancelled() && !SilentLoad::isSo()) ZQHUD::alertWithMessage(reason, view());
        // Ending with a value would let motionBegan run again with the number still unknown, and
        // so ask over and over.
        return AsyncTask<>::cancelled();
    });
}

void ZQShakeViewController::takeDrawsLeft(const RawAnswer& answer) {
    canShakeNum = answer.data["canDoNum"].toInt();
    numberLabel->setText(QString::number(*canShakeNum));
}

// The checks run in order: a prize still open comes first, then an unknown number, then no draws
// left, then a draw under way. Only past all of them does a new draw begin.
void ZQShakeViewController::motionBegan() {
    if (prizePage) return showPrize();
    if (!canShakeNum) return void(requestSurplusShakeNumber().then(this, [this](Nothing) { motionBegan(); }));
    if (*canShakeNum <= 0) {
        ZQHUD::alertWithMessage("sorry，今天您的摇奖机会已用完！", view());
        return;
    }
    if (isShaking) return;
    // Set before the delay, so that a second shake within the 1.5 seconds starts no second draw.
    // It also disables the back button and refuses the pop of the page.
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
        // A successful but empty answer brings no message, and the page is free again after 0.8
        // seconds instead of 1.0.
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
    // With another status only the number of draws is updated and no pop-up opens.
    const bool hasOutcome = prize->lotteryStatus == ZQPersonShakeGiftModel::Lost ||
                            prize->lotteryStatus == ZQPersonShakeGiftModel::Won;
    setShaking(false);
    // Stored before the pop-up opens, so that the prize is not lost if the application ends before
    // the user answers.
    if (prize->waitsForClaim()) UnclaimedPrize::keep(answer.data);
    if (hasOutcome) showLuckyViewControllerWithModel(prize);
}

void ZQShakeViewController::setRattling(bool rattles) {
    isRattling = rattles;
    prayImageView->setImage(rattles ? rattlingSticks() : UIImage::imageNamed("iPhone_shake_pray"));
    AudioManager& sounds = AudioManager::getAudioManager();
    // The sticks move even when the sound is off; only the sound depends on the setting.
    rattles && !ZQGlobal::isShakeSoundOff() ? sounds.playSound(rattle, true, 1) : sounds.stopSound(rattle);
}

void ZQShakeViewController::setShaking(bool shakes) {
    isShaking = shakes;
    backButton->setEnabled(!shakes);
}

void ZQShakeViewController::showLuckyViewControllerWithModel(const Ref<ZQPersonShakeGiftModel>& prize) {
    prizePage = make<ZQShakeLuckyViewController>();
    prizePage->giftModel = prize;
    // The pop-up may outlive the page, hence the guarded pointer.
    prizePage->changeBoolBlock = [page = QPointer(this)] {
        if (page) page->prizePage = nullptr;
    };
    prizePage->changeStateNewBlock = [page = QPointer(this)](bool newBells, int) {
        // The mark for new bells is stored even when the page is gone, and is then seen on its
        // next visit.
        if (newBells) ZQGlobal::setShakeBellStatus(true);
        if (page) page->showMarks();
    };
    setPopUpViewSize(prizePage.get(), view()->size());
    showPrize();
}

void ZQShakeViewController::showPrize() {
    // An answer may arrive while the page is covered. The prize then stays in prizePage until
    // viewDidAppear shows it.
    if (prizePage && isOnScreen()) showPopUpViewController(this, prizePage, PopUpAnimation::Fade, false);
}

// Buttons

void ZQShakeViewController::offSoundAction() {
    ZQGlobal::setShakeSoundIsOff(!ZQGlobal::isShakeSoundOff());
    showSoundButton();
    // Applies the new setting at once to a draw that is under way, without changing whether the
    // sticks move.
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
