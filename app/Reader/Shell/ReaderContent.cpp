/*
 * Builds the page view of a reader and brings the book's text into it by one of three routes:
 * serial chapters from the phone and the server, txt chapters found on a background thread, or a
 * kernel that can be used at once. The routes meet in loadBookContent(), which records success or
 * failure, fills the contents list and goes to the start position. initContentView() has to run
 * before startLoading(), which needs the content controller made there. The short methods at the
 * end hand events from the pages on to the reader's helpers.
 */
#include "app/Common/ZQGlobal.h"
#include "app/Reader/Actions/ReaderPurchase.h"
#include "app/Reader/Buying/BatchPurchase.h"
#include "app/Reader/Fonts/ZQReaderFontManager.h"
#include "app/Reader/Search/ReaderSearch.h"
#include "app/Reader/Serial/NewestChapters.h"
#include "app/Reader/Serial/ZQNovelContentViewController.h"
#include "app/Reader/Shell/ReaderControls.h"
#include "app/Reader/Shell/ReaderDrawer.h"
#include "app/Reader/Shell/ReaderProgress.h"
#include "app/Reader/Shell/ReaderSettings.h"
#include "app/Reader/Shell/WayBack.h"
#include "app/Reader/Shell/ZQReaderViewController.h"
#include "app/Reader/Speech/ReaderSpeech.h"
#include "app/Reader/Sync/ReaderSync.h"
#include "app/Reader/Tips/ReaderTips.h"
#include "app/Reader/Training/ReaderTraining.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/OpenBooks/DamagedFile.h"
#include "app/Services/OpenBooks/Marks/ZQBookMarkDatabaseManager.h"
#include "app/Services/OpenBooks/ZQChapterCacheManager.h"
#include "app/Services/Reading/OpenBook.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"

namespace {

void registFontsToKernel() {
    const ZQReaderFontManager& fonts = ZQReaderFontManager::sharedManager();
    ZQEngineKernel::registFontWithFiles(fonts.downloadedFontFiles());
    ZQEngineKernel::registEnglishFont(fonts.englishFontFile());
}

// Finding them means reading all of the text, so it is done once for each file.
void loadTxtChapters(ZQTxtKernel& kernel, const QString& bookId, const QString& path) {
    // An empty list counts as not cached. The kernel then searches the text, and what it finds is
    // stored for the next opening under the same book and path.
    const QList<Ref<ZQOutline>> known = ZQChapterCacheManager::cachedChapterListForBook(bookId, path);
    if (known.isEmpty()) {
        ZQChapterCacheManager::cacheChapterList(kernel.outlines(), bookId, path);
        return;
    }
    // Cached outlines are pointed at the file being opened now before the kernel takes them over.
    for (const Ref<ZQOutline>& outline : known)
        outline->documentPath = path;
    kernel.setOutlines(known);
}

}

void ZQReaderViewController::initContentView() {
    const UIView::Autoresizing fills = UIView::FlexibleWidth | UIView::FlexibleHeight;
    contentView = make<UIView>(view()->bounds());
    contentView->setAutoresizingMask(fills);
    contentView->setExclusiveTouch(true);
    view()->addSubview(contentView);

    // The novel controller is also an epub controller, so the rest of the reader works with the
    // one type, and startLoading() tells them apart by a cast.
    const auto content = contentViewController =
        book->isSerial() ? make<ZQNovelContentViewController>() : make<ZQEpubContentViewController>();
    // Reader, book and delegate are set before view() is first asked for, so they are there
    // already if making the view needs them.
    content->readerView = this;
    content->readBook = book;
    content->contentDelegate = this;
    content->view()->setFrame(contentView->bounds());
    content->view()->setAutoresizingMask(fills);
    contentView->addSubview(content->view());
    addChildViewController(content);
    content->setFlipPageAnimation(int(ZQGlobal::getReaderPageFlipAnimationType()));
}

void ZQReaderViewController::startLoading() {
    // Style, Big5 setting and fonts go first because they hold for kernels as a whole, and every
    // route below may start laying out text.
    ZQKernel::setDefaultPageStyle(settings->pageStyleForCurrentSetting());
    settings->applyBig5Setting();
    registFontsToKernel();
    if (auto* novel = qobject_cast<ZQNovelContentViewController*>(contentViewController.get()))
        return loadNovelChapters(*novel);
    // With a txt kernel the chapters must first be found or fetched from the cache, off the main
    // thread. Any other book that isn't serial goes on directly.
    contentViewController->txtKernel() ? loadTxtChaptersInThread() : loadBookContent();
}

void ZQReaderViewController::loadNovelChapters(ZQNovelContentViewController& novel) {
    ZQReaderTopToolbar* bar = controls->topToolBar.get();
    connect(&novel, &ZQNovelContentViewController::followChanged, bar, &ZQReaderTopToolbar::setIsFollowed);
    connect(&novel, &ZQNovelContentViewController::isComic, this, &ZQReaderViewController::openAsComic);
    const auto batches = make<BatchPurchase>(*this, novel, [this] { showRechargeView(); });
    // The closure holds a reference to the BatchPurchase and so keeps it alive for as long as
    // purchase->batchBuy is set.
    purchase->batchBuy = [batches] { batches->batchBuy(); };

    newestChapters = make<NewestChapters>(book);
    connect(&novel, &ZQNovelContentViewController::isNearEnd, newestChapters.get(),
            &NewestChapters::lookAgain);
    // Lists that come by this signal renew a novel that is already open. The first opening is done
    // further down, from the phone's list or from the result of load().
    connect(newestChapters.get(), &NewestChapters::haveCome, &novel,
            [this, &novel](const SerialChapters::List& chapters) {
                if (novel.isOpen() && !isFinished) showNovelChapters(novel, chapters);
            });

    // What the phone has is shown at once. The server may be silent for long.
    const AsyncTask<SerialChapters::List> newest = newestChapters->load();
    const SerialChapters::List known = SerialChapters::known(*book);
    // With nothing on the phone the reader stays in its waiting state until the request ends;
    // otherwise the server's list later renews what is already shown.
    if (known.isEmpty()) {
        awaitChapters();
        showLoadingWhile(&novel, newest);
    } else {
        showNovelChapters(novel, known);
    }
    // Runs on success and on failure. A good list opens the novel if the phone had none, or else
    // renews it, as showNovelChapters() decides.
    newest.continueWith(this, [this, &novel](const AsyncTask<SerialChapters::List>& list) {
        const Error failure = list.takeError();
        if (isFinished) return;
        if (list.succeeded()) return showNovelChapters(novel, list.result());
        // The failure is shown just to a reader that still waits for its chapters. If the phone's
        // list is already on screen, the reader can go on with that.
        if (contentViewController->isLoadingChapters())
            SerialChapters::showFailure(failure, this, [this] { close(); });
    });
    const auto removeOffers = [bar] {
        bar->removeFollowBtn();
        bar->removeBuyBtn();
    };
    // With the bar as receiver, Qt drops this connection when the bar is destroyed, so the pointer
    // captured in removeOffers isn't used through it afterwards.
    connect(newestChapters.get(), &NewestChapters::isOwned, bar, removeOffers);
    SerialChapters::loadFlags(book).then(this, [removeOffers](bool isFull) {
        if (isFull) removeOffers(); // one that isn't sold whole is bought in batches, by the same button
    });
}

// The first list opens the novel through loadBookContent(), which also goes to the start position.
// Later ones must not do that, or the reader would be thrown back from the current page, so they
// go to renewChapters(), and a false result leaves the contents list and the progress as they are.
void ZQReaderViewController::showNovelChapters(ZQNovelContentViewController& novel,
                                               const SerialChapters::List& newest) {
    if (!novel.isOpen()) {
        novel.setChapters(newest);
        return loadBookContent();
    }
    if (!novel.renewChapters(newest)) return;
    drawer->panel->categoryView()->setOutlines(novel.kernel()->chapters());
    drawer->panel->categoryView()->refreshData();
    progress->endCounting();
}

// Behind the event, in which this reader may still be on its way to the screen.
void ZQReaderViewController::openAsComic() {
    // The state is set and saved before openBook() is called, so the book is already marked as a
    // comic when it is opened again.
    book->ycCartoonState = ZQEBook::Cartoon;
    book->saveToShelf();
    // The reader may have been closed by the time the queued block runs, so isFinished is looked
    // at there and not before.
    mainQueue(this, [this] {
        if (!isFinished) openBook(book, this, {}, from);
    });
}

// Puts the reader into the state that loadBookContent() ends with Done or Failed. ReaderGestures
// and ReaderLists ask isLoadingChapters() before they use pages or outlines.
void ZQReaderViewController::awaitChapters() {
    contentViewController->loading = ZQEpubContentViewController::Chapters;
    controls->setHasPages(false);
}

void ZQReaderViewController::loadTxtChaptersInThread() {
    awaitChapters();
    ZQHUD::loadingWithMessage("排版中，请稍候...", contentViewController->view());
    // The task gets its own reference to the kernel and copies of id and path. It touches nothing
    // of the reader in the background, and the kernel lasts until the task ends even if the reader
    // is closed.
    const Ref<ZQTxtKernel> kernel = contentViewController->txtKernel();
    AsyncTask<>::on(Queue::background(), [kernel, id = book->bookId,
                                          path = book->filePath] { loadTxtChapters(*kernel, id, path); })
        .onMainThread()
        .then(this, [this](Nothing) {
            // The waiting message is taken down in either case, but a reader finished in the
            // meantime doesn't load its content.
            ZQHUD::hideHUDInView(contentViewController->view(), true);
            if (!isFinished) loadBookContent();
        });
}

void ZQReaderViewController::loadBookContent() {
    ZQKernel* kernel = contentViewController->kernel();
    // A missing kernel, one without content and one without outlines are all treated as a book
    // that can't be opened. Off screen just the state is recorded, without an alert.
    if (!kernel || !kernel->hasContent() || kernel->outlines().isEmpty()) {
        contentViewController->loading = ZQEpubContentViewController::Failed;
        if (isOnScreen()) showOpenBookFailedAlert();
        return;
    }
    contentViewController->loading = ZQEpubContentViewController::Done;
    controls->setHasPages(true);
    ZQReaderCategoryViewController* contents = drawer->panel->categoryView();
    contents->setOutlines(kernel->chapters());
    contents->refreshData();

    const Ref<ZQBookMark> position = ZQBookMarkDatabaseManager::curReadBookmarkForBook(book->bookId);
    // The style is applied before the jump, so the start position is looked up with the settings
    // the page will be shown in.
    settings->applyPageStyle();
    gotoStartPosition(position);
    if (isOnScreen()) beginReading();
}

// Writes through a reference into the controller's startPlace; without a saved position that place
// stays as it was. A training book at chapter 0, element 0 counts as not yet begun and jumps to
// today's training, while one saved at chapter 0, element 3 goes to its bookmark. Without either,
// reading starts at progress 0.
void ZQReaderViewController::gotoStartPosition(const Ref<ZQBookMark>& position) {
    ReadingPlace& start = contentViewController->startPlace;
    if (position) start = ReadingPlace::of(*position);
    if (book->isReadPlanTraining && start.chapterIndex == 0 && start.elementIndex == 0)
        training->jumpTodayTraining();
    else if (position)
        contentViewController->gotoPageWithBookmark(position);
    else
        contentViewController->gotoProgress(0);
}

void ZQReaderViewController::showOpenBookFailedAlert() {
    // While the alert is set, further calls return here, so the file isn't discarded again and no
    // second alert is put over the first.
    if (openBookFailedAlert) return;
    ZQShelfInterface::discardUnreadableFile(book->bookId); // the answer may never come
    openBookFailedAlert = askInAlert(this, damagedFileText(*book), {}, {{"确定", [this] { close(); }}}).get();
}

void ZQReaderViewController::didPageLoadingFinished(ZQPageView* view) { search->showResultsOnPage(view); }

void ZQReaderViewController::didScrollToPageView(UIView* view) {
    progress->showPage(view);
    wayBack->didShowPage();
    sync->didTurnPage();
}

// Comes before the jump, while the place to return to is still the current one.
void ZQReaderViewController::willJump() { wayBack->keep(); }

void ZQReaderViewController::curPageBookmarkStateChanged(bool hasBookmark) {
    controls->topToolBar->setHasBookmark(hasBookmark);
}

void ZQReaderViewController::willCaculateTotalPage() { progress->beginCounting(); }

void ZQReaderViewController::didCaculateTotalPage() {
    // Counting is ended first, so the contents list is refreshed when the pages are no longer
    // being counted.
    progress->endCounting();
    drawer->panel->categoryView()->refreshData();
    resumeAfterInterruption();
}

void ZQReaderViewController::ttsDidFinished() { speech->turnOffTTSBtnClicked(); }

void ZQReaderViewController::setTodayTrainingRage(float share) { training->setTodayTrainingRage(share); }

void ZQReaderViewController::readTrainingStopTTS() { speech->readTrainingStopTTS(); }

bool ZQReaderViewController::isPageCoveredByTips() { return tips->areOverPage(); }

bool ZQReaderViewController::isToolbarVisible() { return !controls->isHidden(); }

void ZQReaderViewController::setToolbarHidden(bool hidden, bool animated) {
    controls->setHidden(hidden, animated);
}
