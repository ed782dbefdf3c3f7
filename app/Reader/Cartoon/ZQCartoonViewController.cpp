/*
 * Builds the comic reading screen and carries news between the pages, the bars and the side panel.
 * viewDidLoad makes the content first, then the bars, then the drawer, because each step uses what
 * the earlier ones made. The content reports back through the delegate methods, which refresh the
 * bars and the contents list and store the progress in the book. Closing the reader and its
 * removal from the stack both lead to finishReading, which does its work once.
 */
#include "app/Reader/Cartoon/ZQCartoonViewController.h"

#include "app/Common/ZQGlobal.h"
#include "app/Reader/Cartoon/TurnScreen.h"
#include "app/Reader/Cartoon/ZQOriginalCartoonViewController.h"
#include "app/Reader/CartoonDownload/ZQCartoonDownloadViewController.h"
#include "app/Reader/Serial/SerialFollowing.h"
#include "app/Reader/Shell/ReaderProgress.h"
#include "platform/core/Classes.h"
#include "platform/core/UIDevice.h"
#include "platform/services/Analytics.h"
#include "platform/ui/UINavigationController.h"

REGISTER_CLASS(ZQCartoonViewController)

namespace {
const QString cartoonReadingEvent = "reading_duration";
}

ZQOriginalCartoonViewController* ZQCartoonViewController::serial() const {
    return qobject_cast<ZQOriginalCartoonViewController*>(contentViewController.get());
}

void ZQCartoonViewController::viewDidLoad() {
    ZQBaseReaderViewController::viewDidLoad();
    initContentView();
    initBars();
    initLeftView();
    brightness = make<ReaderBrightness>(view(), ZQGlobal::getReaderNightModeState());
    // Needs the drawer and the bottom bar, so it cannot move up before initBars and initLeftView.
    showNightMode();
    connectButtons();
    initGestures();
    SerialFollowing::getBookSubscription(*this, [this](bool follows) { topToolBar->setIsFollowed(follows); });
}

void ZQCartoonViewController::initContentView() {
    contentView = make<UIView>(view()->bounds());
    contentView->setBackgroundColor(Qt::white);
    contentView->setExclusiveTouch(true);
    view()->addSubview(contentView);

    contentViewController =
        book->isSerial() ? make<ZQOriginalCartoonViewController>() : make<ZQCartoonContentViewController>();
    // Both are set before view() is first asked for, since that loads the view and the content
    // opens its book then.
    content().delegate = this;
    content().book = book;
    content().view()->setFrame(contentView->bounds());
    content().view()->setAutoresizingMask(UIView::FlexibleWidth | UIView::FlexibleHeight);
    contentView->addSubview(content().view());
    addChildViewController(contentViewController);
}

void ZQCartoonViewController::initBars() {
    topToolBar = make<ZQReaderTopToolbar>(*book, contentView->width(), ZQReaderTopToolbar::ForCartoon());
    bottomView = make<ZQCartoonBottomToolBar>();
    if (serial()) {
        bottomView->prevChapterBtn->setTitle("上一话");
        bottomView->nextChapterBtn->setTitle("下一话");
    }
    // Added after the pages, so that the bars lie above them.
    contentView->addSubview(topToolBar);
    contentView->addSubview(bottomView);
}

void ZQCartoonViewController::initLeftView() {
    const auto panel = make<ZQReaderLeftViewController>();
    panel->setBook(book);
    drawer = make<ReaderDrawer>(*this, panel, contentView.get());
    connect(drawer.get(), &ReaderDrawer::didSlide, this, [this](bool isOpen) {
        content().view()->setUserInteractionEnabled(!isOpen);
        if (isOpen) setControlsHidden(true, false);
    });
    lists = make<CartoonLists>(content(), *drawer);
    lists->footButtonClicked = [this] { serial() ? downloadBtnClicked() : shareBtnClicked(); };
    lists->bookmarksChanged = [this] { topToolBar->setHasBookmark(content().hasBookmarkForCurPage()); };
}

// The pages keep their colours.
void ZQCartoonViewController::showNightMode() {
    const bool isNightMode = ZQGlobal::getReaderNightModeState();
    drawer->panel->setIsNightMode(isNightMode);
    drawer->panel->setBackground(isNightMode ? QColor(36, 36, 36) : QColor(245, 245, 245));
    bottomView->setIsNightMode(isNightMode);
}

void ZQCartoonViewController::setControlsHidden(bool hidden, bool animated) {
    // The flag changes before the views do, because the status bar update below asks
    // prefersStatusBarHidden, which reads it. A call that changes nothing ends here.
    if (std::exchange(toolBarHidden, hidden) == hidden) return;
    const auto change = [&] {
        topToolBar->setAlpha(hidden ? 0 : 1);
        bottomView->setAlpha(hidden ? 0 : 1);
        setNeedsStatusBarAppearanceUpdate();
    };
    animated ? UIView::animate(0.3, 0, UIView::AllowUserInteraction, change) : change();
}

void ZQCartoonViewController::resetLeftViewChapterInfo() {
    ZQReaderCategoryViewController* contents = drawer->panel->categoryView();
    contents->setOutlines(content().kernel->chapters());
    contents->refreshData();
    // The number of chapters or pages may have changed, so the slider needs its total again even
    // if the page in sight is the same.
    currentPageChanged();
}

// Until a page is in sight the stored progress holds.
void ZQCartoonViewController::currentPageChanged() {
    const int value = content().progressValue(), total = content().progressTotal();
    bottomView->setProgress(value, total);
    topToolBar->setHasBookmark(content().hasBookmarkForCurPage());
    if (!content().currentPageView()) return;
    // The share alone cannot tell the end of a serial, whose slider counts chapters: halfway
    // through chapter 20 of 20, value and total are both 20. So isAtEnd decides when the progress
    // is 1.
    book->readProgress = content().isAtEnd() ? 1 : ReaderProgress::readShare(value, total, false);
    book->saveToShelf();
    if (const Ref<ZQOutline> chapter = content().currentShowingChapter())
        drawer->panel->categoryView()->setCurChapterIndex(chapter->chapterIndex);
}

void ZQCartoonViewController::marksHaveCome() {
    topToolBar->setHasBookmark(content().hasBookmarkForCurPage());
    drawer->marksHaveCome();
}

void ZQCartoonViewController::viewDidLayoutSubviews() {
    ZQBaseReaderViewController::viewDidLayoutSubviews();
    // The drawer is made after the bars, so this one test also covers bottomView when a layout
    // comes early.
    if (!drawer) return;
    drawer->layOut();
    bottomView->placeIn(contentView->size());
}

UIInterfaceOrientationMask ZQCartoonViewController::supportedInterfaceOrientations() {
    return book->landscapeMode ? MaskLandscapeRight : MaskPortrait;
}

void ZQCartoonViewController::viewWillAppear(bool animated) {
    ZQBaseReaderViewController::viewWillAppear(animated);
    // toolBarHidden starts as false, so the first appearance really hides the bars instead of
    // returning early.
    setControlsHidden(true, false);
    Analytics::beginEvent(cartoonReadingEvent);
}

void ZQCartoonViewController::viewDidAppear(bool animated) {
    ZQBaseReaderViewController::viewDidAppear(animated);
    // finishReading has already taken the brightness cover off the window, and it must not be laid
    // on again.
    if (isFinished) return;
    brightness->coverWindow();
    turnScreen(book->landscapeMode);
}

// The download page stays as the reader lies.
void ZQCartoonViewController::viewWillDisappear(bool animated) {
    ZQBaseReaderViewController::viewWillDisappear(animated);
    Analytics::endEvent(cartoonReadingEvent);
    // Under a presented page the reader is still open, so the cover stays.
    if (!presentedViewController()) brightness->leaveWindow();
    const UIViewController* next =
        navigationController() ? navigationController()->topViewController() : nullptr;
    // Without a navigation controller next is null, the cast gives null too, and a reader lying
    // across is turned upright.
    if (book->landscapeMode && !qobject_cast<const ZQCartoonDownloadViewController*>(next))
        UIDevice::setOrientation(UIDevice::Orientation::Portrait);
}

void ZQCartoonViewController::close() {
    finishReading();
    ZQBaseReaderViewController::close();
}

// Another book, or a link, may take the reader off the stack without closing it.
void ZQCartoonViewController::didMoveToParentViewController(UIViewController* parent) {
    ZQBaseReaderViewController::didMoveToParentViewController(parent);
    // A parent means the reader is being put in, not taken out. After close, isFinished is set and
    // the removal that follows adds nothing.
    if (parent || isFinished) return;
    finishReading();
    saveReadInfo();
}

void ZQCartoonViewController::finishReading() {
    // A reader whose view never loaded has no content and no brightness to stop. That test comes
    // first, so isFinished then stays false.
    if (!isViewLoaded() || std::exchange(isFinished, true)) return;
    content().stopUsingKernel();
    brightness->leaveWindow();
}

#include "moc_ZQCartoonViewController.cpp"
