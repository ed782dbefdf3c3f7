#include "app/Reader/Shell/ZQReaderViewController.h"

#include "app/Common/ZQGlobal.h"
#include "app/Reader/Fonts/ZQReaderFontManager.h"
#include "app/Reader/Media/ZQMediaPlayer.h"
#include "app/Reader/Notifications.h"
#include "app/Reader/Pages/ZQClock.h"
#include "app/Reader/Pages/ZQRenderOperation.h"
#include "app/Reader/Serial/SerialFollowing.h"
#include "app/Reader/Shell/ReaderBrightness.h"
#include "app/Reader/Shell/ReaderControls.h"
#include "app/Reader/Shell/ReaderDrawer.h"
#include "app/Reader/Shell/ReaderGestures.h"
#include "app/Reader/Shell/ReaderLists.h"
#include "app/Reader/Shell/ReaderProgress.h"
#include "app/Reader/Shell/ReaderSettings.h"
#include "app/Services/OpenBooks/Kernel/ZQParserOperation.h"
#include "app/Services/Purchases/Notifications.h"
#include "app/Services/Reading/ReaderClicks.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQ50UI/Widgets/ZQHelperView.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Now.h"
#include "platform/services/Analytics.h"
#include "platform/ui/UIApplication.h"

#include <QDeadlineTimer>
#include <QFileInfo>
#include <QThread>

REGISTER_CLASS(ZQReaderViewController)

namespace {

const QString readingEvent = "reading_duration";

// A book that takes the application down before then is not opened again by itself at the next start.
void watchOpening() {
    constexpr double seconds = 3;
    ZQGlobal::setIsBookOpeningNormal(false);
    mainQueueAfter(seconds, nullptr, [] { ZQGlobal::setIsBookOpeningNormal(true); });
}

// Work that takes longer holds its kernel itself, and its outcome is dropped.
void waitUntilKernelIsFree() {
    const QDeadlineTimer deadline(300);
    while (!(ZQRenderOperation::isAllFinished() && ZQParserOperation::isAllFinished()) &&
           !deadline.hasExpired())
        QThread::msleep(2);
}

}

ZQReaderViewController::ZQReaderViewController() { ZQClock::sharedClock().startTick(); }

ZQReaderViewController::~ZQReaderViewController() = default;

void ZQReaderViewController::viewDidLoad() {
    ZQBaseReaderViewController::viewDidLoad();
    clock = make<ReadingClock>(book);
    clock->isListening = [this] {
        const ContentSpeech& voice = contentViewController->speech;
        return (voice.isOn() && !voice.isPaused()) ||
               ZQMediaPlayer::sharedMediaPlayer().status() == ZQMediaPlayer::Playing;
    };
    settings = make<ReaderSettings>(*this);
    gestures = make<ReaderGestures>(*this);
    initContentView();
    initLeftView();
    initControls();
    brightness = make<ReaderBrightness>(view(), settings->isNightMode());
    gestures->install();
    settings->showBackground();
    registNotifications();
    watchOpening();
    startLoading();

    sync.didOpenBook();
    addZQClick();
    SerialFollowing::getBookSubscription(*this, [this](bool is) { controls->topToolBar->setIsFollowed(is); });
    connect(book.get(), &ZQReadBook::currentChapterNoChanged, this, &ZQReaderViewController::updateBuyBtn);
    updateBuyBtn();
}

void ZQReaderViewController::initLeftView() {
    const auto panel = make<ZQReaderLeftViewController>();
    panel->setBook(book);
    panel->setIsNightMode(settings->isNightMode());
    drawer = make<ReaderDrawer>(*this, panel, contentView.get());
    lists = make<ReaderLists>(*this, *panel);

    connect(drawer.get(), &ReaderDrawer::didSlide, this, [this](bool isOpen) {
        contentViewController->view()->setUserInteractionEnabled(!isOpen);
        isOpen ? controls->setHidden(true, false) : tips.showCategoryTipIfNecessary();
    });
    connect(drawer.get(), &ReaderDrawer::willHide, this, [this] { sync.offerCloudReadProgress(); });
}

void ZQReaderViewController::initControls() {
    controls = make<ReaderControls>(contentView.get(), *book, training.hasFullAuthority());
    controls->setIsNightMode(settings->isNightMode());
    progress = make<ReaderProgress>(*contentViewController, *controls, *drawer->panel->categoryView());
    connectButtons();
    training.initReadPlanProgressView();

    connect(controls.get(), &ReaderControls::hiddenChanged, this, [this](bool hidden) {
        setNeedsStatusBarAppearanceUpdate();
        if (!hidden) tips.showSettingTipIfNecessary();
    });
}

void ZQReaderViewController::registNotifications() {
    const auto observe = [this](const QString& name, const NotificationCenter::Callback& callback) {
        NotificationCenter::shared().addObserver(this, name, callback);
    };
    observe(UIApplicationDidEnterBackgroundNotification, [this](auto&) { appEnterBackground(); });
    observe(UIApplicationWillEnterForegroundNotification, [this](auto&) { appEnterForeground(); });
    observe(UIApplicationWillTerminateNotification, [this](auto&) {
        clock->stop();
        settings->restoreBig5Setting();
    });
    observe(BuyBookSuccessNotification, [this](const Notification& purchase) {
        if (purchase.userInfo["bookIDs"].toStringList().contains(book->bookId))
            controls->topToolBar->bookIsOwned();
    });
    observe(kFontDidFinishDownloading, [this](const Notification& notification) {
        const QString name = notification.userInfo.value("fontName").toString();
        ZQHUD::alertWithMessage(QString("字体“%1”已下载完毕。").arg(name), view());
    });
}

void ZQReaderViewController::addZQClick() {
    const Ref<ZQPageStyle> style = ZQKernel::defaultPageStyle();
    addReaderClick("firstOpenReader", {{"fontValue", style->numberOfCharsOneLine},
                                       {"backgroud", settings->backgroundIndex()},
                                       {"fontName", QFileInfo(style->fontFilePath).completeBaseName()},
                                       {"flipPageByVoice", 0},
                                       {"slakeScreen", 0},
                                       {"flipPage", ZQGlobal::getReaderPageFlipAnimationType()},
                                       {"nightModel", settings->isNightMode()},
                                       {"refer", clickValueOfSource(from)}});
}

void ZQReaderViewController::updateBuyBtn() {
    if (loading != Loading::Done) return;
    const auto chapter = contentViewController->kernel()->outlines().value(book->currentChapterNo());
    controls->topToolBar->setIsTimeFree(chapter && chapter->isTimeFree);
}

bool ZQReaderViewController::hasModalSubView() {
    return settings->isPanelShown() ||
           std::ranges::any_of(view()->subviews(), [](const Ref<UIView>& subview) {
               return qobject_cast<ZQHelperView*>(subview.get()) != nullptr;
           });
}

void ZQReaderViewController::viewDidLayoutSubviews() {
    ZQBaseReaderViewController::viewDidLayoutSubviews();
    if (!drawer) return;
    drawer->layOut();
    if (loading == Loading::Done) settings->followPageSize();
}

void ZQReaderViewController::viewWillAppear(bool animated) {
    ZQBaseReaderViewController::viewWillAppear(animated);
    controls->setHidden(true, false);
    Analytics::beginEvent(readingEvent);
}

void ZQReaderViewController::viewDidAppear(bool animated) {
    ZQBaseReaderViewController::viewDidAppear(animated);
    if (isFinished) return;
    if (contentViewController->onlySupportLandscape()) attemptRotationToDeviceOrientation();
    brightness->coverWindow();
    if (openBookFailed()) showOpenBookFailedAlert();
    if (loading == Loading::Done) beginReading();
}

// When the book is both open and in sight, whichever came last.
void ZQReaderViewController::beginReading() {
    ZQGlobal::setIsReading(true);
    tips.showReaderTipIfNecessary();
    if (UIApplication::sharedApplication().applicationState() != UIApplication::Background) clock->start();
    resumeAfterInterruption();
}

// What had to wait until the pages were counted, or in sight again.
void ZQReaderViewController::resumeAfterInterruption() {
    contentViewController->training.startTraining();
    if (training.offerJump() || sync.offerCloudReadProgress()) return;
    if (!contentViewController->kernel()->isComputePages())
        contentViewController->training.showTrainingUnfinishedPage(startReadChapterIndex,
                                                                   startReadElementIndex);
}

void ZQReaderViewController::viewWillDisappear(bool animated) {
    ZQBaseReaderViewController::viewWillDisappear(animated);
    clock->stop();
    Analytics::endEvent(readingEvent);
    if (!presentedViewController()) brightness->leaveWindow();
}

void ZQReaderViewController::appEnterBackground() {
    clock->stop();
    sync.didEnterBackground();
    contentViewController->stopPlayVideo();
}

void ZQReaderViewController::appEnterForeground() {
    if (isOnScreen() && loading == Loading::Done) clock->start();
    sync.willEnterForeground();
}

void ZQReaderViewController::close() {
    finishReading();
    ZQBaseReaderViewController::close();
}

// Another book, or a link, may take the reader off the stack without closing it.
void ZQReaderViewController::didMoveToParentViewController(UIViewController* parent) {
    ZQBaseReaderViewController::didMoveToParentViewController(parent);
    if (parent || isFinished) return;
    finishReading();
    saveReadInfo();
}

void ZQReaderViewController::dismissViewController(bool animated, const Completion& completion) {
    if (presentingViewController() && !presentedViewController()) finishReading();
    ZQBaseReaderViewController::dismissViewController(animated, completion);
}

void ZQReaderViewController::finishReading() {
    if (!isViewLoaded() || std::exchange(isFinished, true)) return;
    NotificationCenter::shared().removeObserver(this);
    withdraw(openBookFailedAlert);
    training.withdrawAlert();
    speech.stopTTS();
    search.stopSearch();
    contentViewController->stopMediaPlayer();
    contentViewController->stopUsingKernel();
    waitUntilKernelIsFree();

    sync.didCloseBook();
    clock->stop();
    brightness->leaveWindow();
    settings->restoreBig5Setting();
    ZQGlobal::setIsReading(false);
}

bool ZQReaderViewController::prefersStatusBarHidden() { return !controls || controls->isHidden(); }

UIInterfaceOrientationMask ZQReaderViewController::supportedInterfaceOrientations() {
    return contentViewController ? contentViewController->supportedInterfaceOrientations() : MaskPortrait;
}

#include "moc_ZQReaderViewController.cpp"
