#pragma once

#include "app/Reader/Content/ZQEpubContentViewController.h"
#include "app/Services/Reading/ZQBaseReaderViewController.h"
#include "platform/ui/UIAlertView.h"

class NewestChapters;
class ReaderActions;
class ReaderBrightness;
class ReaderControls;
class ReaderDrawer;
class ReaderGestures;
class ReaderLists;
class ReaderProgress;
class ReaderPurchase;
class ReaderSearch;
class ReaderSettings;
class ReaderSpeech;
class ReaderSync;
class ReaderTips;
class ReaderTraining;
class ReadingClock;
class WayBack;
class ZQNovelContentViewController;

// The reading screen for EPUB, plain text and serial novels. Its content controller shows the pages; all that
// lies around them belongs to its parts, which it makes and connects when its view loads. A part knows only
// what it was given, and what it tells is heard here.
class ZQReaderViewController : public ZQBaseReaderViewController, public ZQReaderContentViewDelegate {
    Q_OBJECT

public:
    ZQReaderViewController();
    ~ZQReaderViewController() override;

    Ref<UIView> contentView; // holds the pages and the toolbars, and gives way to the side panel
    Ref<ZQEpubContentViewController> contentViewController;
    Ref<ReaderControls> controls;
    Ref<ReaderDrawer> drawer;
    Ref<ReaderBrightness> brightness;
    Ref<ReaderSettings> settings;
    Ref<ReaderProgress> progress;
    Ref<WayBack> wayBack;
    Ref<ReaderSpeech> speech;
    Ref<ReaderSearch> search;
    Ref<ReaderTips> tips;
    Ref<ReaderActions> actions;
    Ref<ReaderPurchase> purchase;
    Ref<ReaderTraining> training;
    Ref<ReaderSync> sync;
    Ref<ReaderLists> lists;
    Ref<ReaderGestures> gestures;

    bool hasModalSubView();

    // In ReaderButtons.cpp.
    void goBackBtnClicked(); // offers to shelve a serial that is only being tried
    void gotoBookStore() override;
    void bookmarkBtnClicked(UIControl* sender); // the bookmark's corner of the page is none

    void close() override;

    void viewDidLoad() override;
    void viewDidLayoutSubviews() override;
    void viewWillAppear(bool animated) override;
    void viewDidAppear(bool animated) override;
    void viewWillDisappear(bool animated) override;
    void didMoveToParentViewController(UIViewController* parent) override;
    void dismissViewController(bool animated, const Completion& completion = {}) override;
    // Of the keyboard and the wheel, what no page has taken: while hits are shown, they turn the page from
    // here.
    bool keyPressed(QKeyEvent& event) override;
    bool wheelTurned(const UIWheelEvent& event) override;
    bool prefersStatusBarHidden() override;
    UIInterfaceOrientationMask supportedInterfaceOrientations() override;

private:
    void makeParts();
    void connectParts();
    void registNotifications();
    void addZQClick();
    void updateBuyBtn();
    void beginReading();
    void resumeAfterInterruption();
    void appEnterBackground();
    void appEnterForeground();
    void finishReading();

    // In ReaderContent.cpp.
    void initContentView();
    void startLoading();
    void loadTxtChaptersInThread();
    void loadNovelChapters(ZQNovelContentViewController& novel);
    void showNovelChapters(ZQNovelContentViewController& novel, const QList<Ref<ZQOutline>>& newest);
    void openAsComic();
    void awaitChapters();
    void loadBookContent();
    void gotoStartPosition(const Ref<ZQBookMark>& position);
    void showOpenBookFailedAlert();

    void didPageLoadingFinished(ZQPageView* view) override;
    void didScrollToPageView(UIView* view) override;
    void willJump() override;
    void curPageBookmarkStateChanged(bool hasBookmark) override;
    void pageWasPulled() override { bookmarkBtnClicked(nullptr); }
    void scrollViewWillBeginDragging() override { setToolbarHidden(true, true); }
    void willCaculateTotalPage() override;
    void didCaculateTotalPage() override;
    bool isPageCoveredByTips() override;
    bool isToolbarVisible() override;
    void setToolbarHidden(bool hidden, bool animated) override;
    void ttsDidFinished() override;
    void setTodayTrainingRage(float share) override;
    void readTrainingStopTTS() override;

    // In ReaderButtons.cpp.
    void buyBook() override;
    void showRechargeView() override;
    void gotoBookBar() override;
    void gotoBookBarAndPublish() override;
    void sendThisBook() override;
    void addThisBookToStrategy() override;
    void openBookDetailView(const QString& productId, const QString& saleId, int bookType) override;
    void connectButtons();
    void leaveInnermost(); // of what lies over the pages; without any, the book
    void downloadFontTipBtnClicked();

    Ref<ReadingClock> clock;
    Ref<NewestChapters> newestChapters; // of a serial
    QPointer<UIAlertView> openBookFailedAlert;
    bool isFinished = false;
};
