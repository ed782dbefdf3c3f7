#pragma once

#include "app/Reader/Actions/ReaderActions.h"
#include "app/Reader/Actions/ReaderPurchase.h"
#include "app/Reader/Content/ZQEpubContentViewController.h"
#include "app/Reader/Search/ReaderSearch.h"
#include "app/Reader/Shell/ReadingClock.h"
#include "app/Reader/Speech/ReaderSpeech.h"
#include "app/Reader/Sync/ReaderSync.h"
#include "app/Reader/Tips/ReaderTips.h"
#include "app/Reader/Training/ReaderTraining.h"
#include "app/Services/Reading/ZQBaseReaderViewController.h"
#include "platform/ui/UIAlertView.h"

class ReaderBrightness;
class ReaderControls;
class ReaderDrawer;
class ReaderGestures;
class ReaderLists;
class ReaderProgress;
class ReaderSettings;
class ZQNovelContentViewController;

// The reading screen for EPUB, plain text and serial novels. Its content controller shows the pages; all that
// lies around them belongs to its parts, which it makes and connects when its view loads.
class ZQReaderViewController : public ZQBaseReaderViewController, public ZQReaderContentViewDelegate {
    Q_OBJECT

public:
    ZQReaderViewController();
    ~ZQReaderViewController() override;

    Ref<UIView> contentView; // holds the pages and the toolbars, and gives way to the side panel
    Ref<ZQEpubContentViewController> contentViewController;
    Ref<ReaderSettings> settings;
    Ref<ReaderControls> controls;
    Ref<ReaderProgress> progress;
    Ref<ReaderDrawer> drawer;
    Ref<ReaderLists> lists;
    Ref<ReaderBrightness> brightness;
    Ref<ReaderGestures> gestures;
    ReaderActions actions{*this};
    ReaderPurchase purchase{*this};
    ReaderTips tips{*this};
    ReaderSync sync{*this};
    ReaderSpeech speech{*this};
    ReaderSearch search{*this};
    ReaderTraining training{*this};

    // Where this reading began.
    int startReadChapterIndex = 0;
    int startReadElementIndex = 0;

    // Meanwhile the kernel is busy with them on another thread, and whoever asks it would wait.
    bool isLoadingChapters() const { return loading == Loading::Chapters; }
    bool openBookFailed() const { return loading == Loading::Failed; }
    bool hasModalSubView();

    void goBackBtnClicked() { actions.goBackBtnClicked(); }
    // In ReaderButtons.cpp. The bookmark's corner of the page is no sender.
    void bookmarkBtnClicked(UIControl* sender);

    void close() override;

    void viewDidLoad() override;
    void viewDidLayoutSubviews() override;
    void viewWillAppear(bool animated) override;
    void viewDidAppear(bool animated) override;
    void viewWillDisappear(bool animated) override;
    void didMoveToParentViewController(UIViewController* parent) override;
    void dismissViewController(bool animated, const Completion& completion = {}) override;
    bool prefersStatusBarHidden() override;
    UIInterfaceOrientationMask supportedInterfaceOrientations() override;

private:
    enum class Loading { NotYet, Chapters, Done, Failed };

    void initControls();
    void initLeftView();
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

    void didPageLoadingFinished(ZQPageView* view) override { search.showResultsOnPage(view); }
    void didScrollToPageView(UIView* view) override;
    void curPageBookmarkStateChanged(bool hasBookmark) override;
    void pageWasPulled() override { bookmarkBtnClicked(nullptr); }
    void scrollViewWillBeginDragging() override { setToolbarHidden(true, true); }
    void willCaculateTotalPage() override;
    void didCaculateTotalPage() override;
    bool isToolbarVisible() override;
    void setToolbarHidden(bool hidden, bool animated) override;
    void ttsDidFinished() override { speech.turnOffTTSBtnClicked(); }
    void setTodayTrainingRage(float share) override { training.setTodayTrainingRage(share); }
    void readTrainingStopTTS() override { speech.readTrainingStopTTS(); }

    void buyBook() override { purchase.payBtnClicked(); }
    void showRechargeView() override { purchase.showRechargeView(); }
    void gotoBookBar() override { actions.gotoBookBar(); }
    void gotoBookBarAndPublish() override { actions.gotoBookBarAndPublish(); }
    void gotoBookStore() override { actions.gotoBookStore(); }
    void sendThisBook() override { actions.sendThisBook(); }
    void addThisBookToStrategy() override { actions.addThisBookToStrategy(); }
    void openBookDetailView(const QString& productId, const QString& saleId, int bookType) override {
        actions.openBookDetailView(productId, saleId, bookType);
    }

    // In ReaderButtons.cpp.
    void connectButtons();
    void downloadFontTipBtnClicked();

    Ref<ReadingClock> clock;
    QPointer<UIAlertView> openBookFailedAlert;
    Loading loading = Loading::NotYet;
    bool isFinished = false;
};
