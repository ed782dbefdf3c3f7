/*
 * Runs the reading screen from loading to the end of reading. viewDidLoad() makes the parts, joins
 * them through signals and callbacks, and then starts to load the book. Once the book is open and
 * the view has appeared, beginReading() starts the clock and makes the offers that had to wait.
 * close(), a dismissal and removal from the parent all lead to finishReading(), which stops the
 * parts and gives back what the reader changed outside itself. isFinished makes that happen once
 * and keeps later callbacks from starting anything again.
 */
#include "app/Reader/Shell/ZQReaderViewController.h"

#include "app/Common/ZQGlobal.h"
#include "app/Reader/Actions/ReaderActions.h"
#include "app/Reader/Actions/ReaderPurchase.h"
#include "app/Reader/Fonts/ZQReaderFontManager.h"
#include "app/Reader/Notifications.h"
#include "app/Reader/Pages/ZQClock.h"
#include "app/Reader/Pages/ZQRenderOperation.h"
#include "app/Reader/Search/ReaderSearch.h"
#include "app/Reader/Serial/NewestChapters.h"
#include "app/Reader/Serial/SerialFollowing.h"
#include "app/Reader/Shell/ReaderBrightness.h"
#include "app/Reader/Shell/ReaderControls.h"
#include "app/Reader/Shell/ReaderDrawer.h"
#include "app/Reader/Shell/ReaderGestures.h"
#include "app/Reader/Shell/ReaderLists.h"
#include "app/Reader/Shell/ReaderProgress.h"
#include "app/Reader/Shell/ReaderSettings.h"
#include "app/Reader/Shell/ReadingClock.h"
#include "app/Reader/Shell/WayBack.h"
#include "app/Reader/Speech/ReaderSpeech.h"
#include "app/Reader/Sync/ReaderSync.h"
#include "app/Reader/Tips/ReaderTips.h"
#include "app/Reader/Training/ReaderTraining.h"
#include "app/Services/OpenBooks/Kernel/ZQParserOperation.h"
#include "app/Services/OpenBooks/Marks/ZQBookMarkDatabaseManager.h"
#include "app/Services/Purchases/Notifications.h"
#include "app/Services/Reading/ReaderClicks.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQ50UI/Widgets/ZQHelperView.h"
#include "app/ZQFramework/Notifications.h"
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

// Work that takes longer holds its kernel itself, and its outcome is dropped.
void waitUntilKernelIsFree() {
    // Blocks the calling thread for 300 ms at most and returns in either case, so the caller can't
    // take it that the work is done.
    const QDeadlineTimer deadline(300);
    while (!(ZQRenderOperation::isAllFinished() && ZQParserOperation::isAllFinished()) &&
           !deadline.hasExpired())
        QThread::msleep(2);
}

}

ZQReaderViewController::ZQReaderViewController() { ZQClock::sharedClock().startTick(); }

// Defined here because the header only forward-declares the parts, and their full types are known
// in this file.
ZQReaderViewController::~ZQReaderViewController() = default;

void ZQReaderViewController::viewDidLoad() {
    ZQBaseReaderViewController::viewDidLoad();
    // The order counts: makeParts() dereferences the content controller and its view, and
    // connectParts() reaches into the parts. Loading starts last, so that whatever it reports
    // finds parts and observers in place.
    initContentView();
    makeParts();
    connectParts();
    connectButtons();
    registNotifications();
    startLoading();

    sync->didOpenBook();
    addZQClick();
    SerialFollowing::getBookSubscription(*this, [this](bool is) { controls->topToolBar->setIsFollowed(is); });
    connect(book.get(), &ZQReadBook::currentChapterNoChanged, this, &ZQReaderViewController::updateBuyBtn);
    // The signal tells only of changes, so the state at the start is fetched by hand. If the book
    // isn't open yet, this does nothing.
    updateBuyBtn();
}

// The parts are made in the order in which they need one another, since each takes references to
// earlier ones: training needs actions, sync needs training, and gestures needs drawer, brightness
// and speech. A new part belongs after all that it is given.
void ZQReaderViewController::makeParts() {
    ZQEpubContentViewController& content = *contentViewController;
    const auto panel = make<ZQReaderLeftViewController>();
    panel->setBook(book);

    clock = make<ReadingClock>(book);
    drawer = make<ReaderDrawer>(*this, panel, contentView.get());
    controls = make<ReaderControls>(contentView.get(), *book, ReaderTraining::hasFullAuthority(content));
    brightness = make<ReaderBrightness>(view(), ZQGlobal::getReaderNightModeState());
    settings = make<ReaderSettings>(*this, content, *controls, *brightness, *panel);
    progress = make<ReaderProgress>(content, *controls, *panel->categoryView());
    wayBack = make<WayBack>(content, *contentView, controls->topToolBar.get());
    speech = make<ReaderSpeech>(content, *controls);
    search = make<ReaderSearch>(*this, content, *controls);
    tips = make<ReaderTips>(*this, *controls, *book);
    actions = make<ReaderActions>(*this, *controls);
    purchase = make<ReaderPurchase>(*this);
    training = make<ReaderTraining>(*this, content, *controls, *actions);
    sync = make<ReaderSync>(content, *training);
    lists = make<ReaderLists>(content, *drawer, *actions);
    gestures = make<ReaderGestures>(*view(), content, *controls, *drawer, *brightness, *speech);
}

void ZQReaderViewController::connectParts() {
    clock->isListening = [this] { return contentViewController->isPlaying(); };
    connect(drawer.get(), &ReaderDrawer::didSlide, this, [this](bool isOpen) {
        // While the panel is open, the pages beside it take no touches.
        contentViewController->view()->setUserInteractionEnabled(!isOpen);
        if (isOpen) return controls->setHidden(true, false);
        const bool isCovered = drawer->wasLeftForPage() || sync->isOfferingCloudProgress(); // or may soon be
        if (!isCovered) tips->showCategoryTipIfNecessary();
    });
    // If an offer comes of this, the didSlide handler above sees it through
    // isOfferingCloudProgress() and holds back the category tip.
    connect(drawer.get(), &ReaderDrawer::willHide, this, [this] { sync->offerCloudReadProgress(); });
    connect(controls.get(), &ReaderControls::hiddenChanged, this, [this](bool hidden) {
        setNeedsStatusBarAppearanceUpdate();
        if (hidden) return;
        mainQueue(this, [this] { // the tip doesn't move with the bars
            // The block runs later, and the bars may have been hidden again by then.
            if (!controls->isHidden()) tips->showSettingTipIfNecessary();
        });
    });
    connect(settings.get(), &ReaderSettings::brightnessChosen, this,
            [this] { tips->showBightnessTipIfNecessary(); });
    tips->didLeavePage = [this] { resumeAfterInterruption(); };
    // A reader that is speaking doesn't count as free, so sync must be told when the voice ends;
    // the second didBeginOrEnd handler below does that.
    sync->isReaderFree = [this] {
        return view()->window() && !presentedViewController() && !drawer->isLeftViewVisible() &&
               !speech->isPlayingTTS();
    };
    connect(sync.get(), &ReaderSync::didReceiveMarks, drawer.get(), &ReaderDrawer::marksHaveCome);
    sync->placeBeforeLook = [this] { return wayBack->beginning(); };
    connect(speech.get(), &ReaderSpeech::didBeginOrEnd, wayBack.get(), &WayBack::showButton);
    // The signal comes for beginning and end alike. Asking again in the deferred block sorts out
    // the end, and also the case where speech has started anew in the meantime.
    connect(speech.get(), &ReaderSpeech::didBeginOrEnd, this, [this] {
        mainQueue(this, [this] { // the book may be closed with it
            if (!isFinished && !speech->isPlayingTTS()) sync->voiceHasEnded();
        });
    });
    search->didShowPannel = [this](bool isShown) { wayBack->setCovered(isShown); };
    gestures->isTaken = [this](UIView* touched) {
        return hasModalSubView() || search->closesPannelWithTouchOn(touched);
    };
    connect(gestures.get(), &ReaderGestures::bookmarkTapped, this, [this] { bookmarkBtnClicked(nullptr); });
}

void ZQReaderViewController::registNotifications() {
    const auto observe = [this](const QString& name, const NotificationCenter::Callback& callback) {
        // All are registered under this object, so the one removeObserver(this) in finishReading()
        // takes them off together.
        NotificationCenter::shared().addObserver(this, name, callback);
    };
    observe(UIApplicationDidEnterBackgroundNotification, [this](auto&) { appEnterBackground(); });
    observe(UIApplicationWillEnterForegroundNotification, [this](auto&) { appEnterForeground(); });
    // Termination takes a short way: it stops the clock and restores the Big5 setting without
    // going through finishReading().
    observe(UIApplicationWillTerminateNotification, [this](auto&) {
        clock->stop();
        settings->restoreBig5Setting();
    });
    observe(UserDidLoginNotification,
            [this](auto&) { ZQBookMarkDatabaseManager::goOnFrom(contentViewController->curReadBookmark()); });
    observe(BuyBookSuccessNotification, [this](const Notification& purchase) {
        // The notice lists the books of any purchase, so it counts only if this one is among them.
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
    if (!contentViewController->isOpen()) return;
    // A number that no chapter has, as on pages before the first one, gives null here. Such pages
    // count as not free, and the buy button may show.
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
    // Until makeParts() has run there is no drawer to lay out.
    if (!drawer) return;
    drawer->layOut();
    if (contentViewController->isOpen()) settings->followPageSize();
}

void ZQReaderViewController::viewWillAppear(bool animated) {
    ZQBaseReaderViewController::viewWillAppear(animated);
    // Happens at each appearance, so the reader also comes back from another screen with its bars
    // hidden.
    controls->setHidden(true, false);
    // Paired with endEvent() in viewWillDisappear(); the two must stay in step for the duration to
    // be right.
    Analytics::beginEvent(readingEvent);
}

void ZQReaderViewController::viewDidAppear(bool animated) {
    ZQBaseReaderViewController::viewDidAppear(animated);
    // A closed reader may still appear for a moment; it must not cover the window or start the
    // clock again.
    if (isFinished) return;
    if (contentViewController->onlySupportLandscape()) attemptRotationToDeviceOrientation();
    brightness->coverWindow();
    if (contentViewController->openBookFailed()) showOpenBookFailedAlert();
    if (contentViewController->isOpen()) beginReading();
}

// When the book is both open and in sight, whichever came last.
void ZQReaderViewController::beginReading() {
    tips->showReaderTipIfNecessary();
    // The book may finish opening while the app is in the background. Then the clock stays still,
    // and appEnterForeground() starts it.
    if (UIApplication::sharedApplication().applicationState() != UIApplication::Background) clock->start();
    resumeAfterInterruption();
}

// What had to wait until the pages were counted, or in sight again.
void ZQReaderViewController::resumeAfterInterruption() {
    // Training starts in any case; of what follows, one thing at most is put before the reader. An
    // offer to jump comes first, unless a cloud offer is already open, then the cloud progress,
    // and last the page on unfinished training. That page also waits until the page count is no
    // longer running.
    contentViewController->training.startTraining();
    if (!sync->isOfferingCloudProgress() && training->offerJump()) return;
    if (sync->offerCloudReadProgress() || contentViewController->kernel()->isComputePages()) return;
    contentViewController->training.showTrainingUnfinishedPage();
}

void ZQReaderViewController::viewWillDisappear(bool animated) {
    ZQBaseReaderViewController::viewWillDisappear(animated);
    clock->stop();
    Analytics::endEvent(readingEvent);
    // If the reader is only covered by something it presents itself, it keeps its brightness on
    // the window.
    if (!presentedViewController()) brightness->leaveWindow();
    // Their questions would lie over the next page.
    contentViewController->contentView()->withdrawQuestion();
    sync->willDisappear();
}

void ZQReaderViewController::appEnterBackground() {
    clock->stop();
    contentViewController->stopPlayVideo();
}

void ZQReaderViewController::appEnterForeground() {
    if (isOnScreen() && contentViewController->isOpen()) clock->start();
}

void ZQReaderViewController::close() {
    finishReading();
    ZQBaseReaderViewController::close();
}

// Another book, or a link, may take the reader off the stack without closing it.
void ZQReaderViewController::didMoveToParentViewController(UIViewController* parent) {
    ZQBaseReaderViewController::didMoveToParentViewController(parent);
    // A parent means that the reader was put on the stack, not taken off. After close() the work
    // is already done.
    if (parent || isFinished) return;
    finishReading();
    saveReadInfo();
}

void ZQReaderViewController::dismissViewController(bool animated, const Completion& completion) {
    // A controller that presents another one dismisses that one and stays itself. Reading ends
    // only if the reader is presented and has nothing above it.
    if (presentingViewController() && !presentedViewController()) finishReading();
    ZQBaseReaderViewController::dismissViewController(animated, completion);
}

void ZQReaderViewController::finishReading() {
    // Without a loaded view the parts were never made, and the calls below would meet null
    // pointers. The exchange lets the first call through and turns later ones away, since close()
    // may be followed by removal from the parent.
    if (!isViewLoaded() || std::exchange(isFinished, true)) return;
    // Comes first, so that no notification reaches the parts while they are being stopped.
    NotificationCenter::shared().removeObserver(this);
    withdraw(openBookFailedAlert);
    training->withdrawAlert();
    tips->withdrawQuestion();
    speech->stopTTS();
    search->stopSearch();
    contentViewController->stopMediaPlayer();
    contentViewController->stopUsingKernel();
    // Waits only after speech, search, media and the content have been told to stop, so that they
    // don't add new work meanwhile.
    waitUntilKernelIsFree();

    sync->didCloseBook();
    // viewWillDisappear() may also stop the clock and leave the window, before or after this, so
    // both calls must bear being repeated.
    clock->stop();
    brightness->leaveWindow();
    settings->restoreBig5Setting();
}

// UIKit may ask before the parts exist; until then the status bar is hidden, as it is with hidden
// bars.
bool ZQReaderViewController::prefersStatusBarHidden() { return !controls || controls->isHidden(); }

UIInterfaceOrientationMask ZQReaderViewController::supportedInterfaceOrientations() {
    return contentViewController ? contentViewController->supportedInterfaceOrientations() : MaskPortrait;
}

#include "moc_ZQReaderViewController.cpp"
