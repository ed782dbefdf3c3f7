/*
 * Brings the chapters of a serial comic onto the strip, fetching, paying for and counting them as
 * needed. What the reader asks for goes through whenReadable and downloadChapterAndLoadPage, which
 * may put up prompts, while loadNeighbours fetches ahead through prepareChapter alone. Both ways
 * end in countPages, since a chapter needs its list of pictures before it can be shown.
 * newestRequest lets a later request overrule an earlier one, and counts holds the page counts
 * still under way.
 */
#include "app/Reader/Cartoon/ZQOriginalCartoonViewController.h"
#include "app/Reader/CartoonDownload/ZQCartoonOrderViewContoller.h"
#include "app/Reader/Serial/ChapterFetch.h"
#include "app/Reader/Serial/MissingChapterPrompt.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Controller/PassingMessage.h"

// An index without a chapter is ignored. The block copies its arguments, since it may run much
// later, after a download or a purchase.
void ZQOriginalCartoonViewController::showChapter(qint64 outlineIndex, qint64 pageIndex,
                                                  std::optional<double> shareAbove) {
    if (const Ref<ZQOutline> chapter = chapters.value(outlineIndex))
        whenReadable(chapter,
                     [=, this] { loadingCurrentChapterWithOutline(*chapter, int(pageIndex), shareAbove); });
}

void ZQOriginalCartoonViewController::loadBeyondEnd(PageSide side) {
    // Looks up the chapter next to the outermost one on the strip. Backwards it is simply added;
    // forwards it goes through readOnInto, which may also finish the page turn.
    if (const Ref<ZQOutline> chapter = chapters.value(chapterAtEnd(side) + int(side)))
        return side == PrevSide ? whenReadable(chapter, [=, this] { addToWindow(*chapter); })
                                : readOnInto(chapter);
    if (side == NextSide) newestChapters->lookAgain();
    ZQHUD::alertWithMessage(side == PrevSide ? "已到达第一页" : "已到达最后页", view());
}

// A turn that has bought the chapter goes on, unless the reader has left the end meanwhile.
void ZQOriginalCartoonViewController::readOnInto(const Ref<ZQOutline>& next) {
    const auto isPaidFor = [=, this] { return next->isBought || book->holding().isWhole(); };
    // wasPaidFor and slideLength are taken now, before any purchase, while isPaidFor is asked
    // again inside the block. The turn goes on only if the answer changed from no to yes in
    // between.
    whenReadable(next, [=, this, wasPaidFor = isPaidFor(), slideLength = grid->slideLength()] {
        // The end has to be tested before addToWindow, which makes the strip longer and so moves
        // its end.
        const bool goesOn = !wasPaidFor && isPaidFor() && grid->scrollToMaxOffset();
        addToWindow(*next);
        // The new chapter's pages are the last ones: with 40 pages on the strip, 15 of them new,
        // the step finishes at index 25, its first page.
        if (goesOn) grid->finishStep(int(pages.size() - next->imageInfos.size()), slideLength);
    });
}

// Quietly. What is fetched now joins the strip when that rests next; at once where the reader has come to its
// end, or it leaves the screen half empty.
void ZQOriginalCartoonViewController::loadNeighbours() {
    // At the last known chapter, newer ones are looked for even if fetching ahead isn't allowed.
    if (currentCartoonChapter + 1 == chapters.size()) newestChapters->lookAgain();
    if (!cartoonDownLoadManager->allowCartoonPreDownload()) return;
    for (const int side : {1, -1}) {
        const Ref<ZQOutline> chapter = chapters.value(currentCartoonChapter + side);
        if (!chapter) continue;
        // A chapter whose pictures are already listed needs no fetch and joins the strip straight
        // away.
        if (!chapter->imageInfos.isEmpty()) {
            addToWindow(*chapter);
            continue;
        }
        // The empty price stands where the reader's own request passes one from ChapterFetch. No
        // failure is handled here, so the reader sees no message about a fetch they didn't ask
        // for.
        prepareChapter(chapter, {}).then(this, [this, chapter, side](Nothing) {
            if (side > 0 && (!grid->isFullScreen() || grid->scrollToMaxOffset())) addToWindow(*chapter);
        });
    }
}

void ZQOriginalCartoonViewController::whenReadable(const Ref<ZQOutline>& chapter, const Block& show) {
    // A file already here needs no question about the network, but it still takes the common path,
    // because its pages may not have been counted.
    if (cartoonChapter(*chapter).isFileExist()) return downloadChapterAndLoadPage(chapter, show);
    cartoonDownLoadManager->promptNetwork([self = QPointer(this), chapter, show](bool allowed) {
        // The answer may come after the reader has closed or gone, hence the QPointer and the test
        // of isClosed.
        if (!self || self->isClosed) return;
        if (allowed) return self->downloadChapterAndLoadPage(chapter, show);
        // Nothing was loaded, so the bars are set back to the page still on screen. The prompt's
        // button starts again from whenReadable and thereby asks about the network anew.
        self->reader().currentPageChanged();
        self->showPrompt("本话尚未下载", {"下载", [=] { self->whenReadable(chapter, show); }});
    });
}

void ZQOriginalCartoonViewController::downloadChapterAndLoadPage(const Ref<ZQOutline>& chapter,
                                                                 const Block& show) {
    // Each request takes a new number. If request 5 ends after request 6 has begun, isAwaited is
    // false for 5, and it neither shows its chapter nor reports its failure.
    const int request = ++newestRequest;
    removePrompt();
    setBuyInfo(*chapter, nullptr); // it may have been bought since, and the balance may be another
    const auto isAwaited = [=, this] { return request == newestRequest; };
    const auto prepare = [=, this](ChapterFetch::Price price) { return prepareChapter(chapter, price); };
    showLoadingWhile(this, ChapterFetch::forReader(this, book, chapter, prepare, isAwaited))
        .continueWith(this, [=, this](const AsyncTask<>& prepared) {
            const Error failure = prepared.takeError();
            if (!isAwaited()) return;
            if (prepared.succeeded()) return show();
            reader().currentPageChanged(); // the slider goes back
            const Block tryAgain = [=, this] { downloadChapterAndLoadPage(chapter, show); };
            // With purchase details present the failure is a matter of payment, so the order view
            // opens and repeats this request once the chapter is bought. Other failures fill an
            // empty screen with a retry prompt, or are just told when pages are showing.
            if (buyInfo(*chapter)) {
                showPrompt("本话购买后可以阅读", {"购买", tryAgain});
                return showBuyInfoForChapter(chapter, tryAgain);
            }
            pages.isEmpty() ? showPrompt(failure.message, {"刷新", tryAgain, true}) : tellFailure(failure);
        });
}

void ZQOriginalCartoonViewController::showPrompt(const QString& reason, const Answer& wayOut) {
    removePrompt();
    // A prompt takes the place of missing pages and never covers a strip that has some. An old one
    // is removed either way.
    if (!pages.isEmpty()) return;
    prompt = showMissingChapterPrompt(*view(), reason, wayOut);
    prompt->setBackgroundColor(Qt::white); // over the picture of loading
}

void ZQOriginalCartoonViewController::removePrompt() {
    // The member is cleared before the view is taken out, so a second call finds nothing to do.
    if (prompt) std::exchange(prompt, nullptr)->removeFromSuperview();
}

AsyncTask<> ZQOriginalCartoonViewController::prepareChapter(const Ref<ZQOutline>& chapter,
                                                            ChapterFetch::Price price) {
    // Download first, then count: the task ends well only when the file is here and its pages are
    // known.
    return cartoonDownLoadManager->downloadChapter(chapter, price).then(this, [this, chapter](Nothing) {
        return countPages(chapter);
    });
}

// An archive without a picture is thrown away, so that the next try fetches it anew.
AsyncTask<> ZQOriginalCartoonViewController::countPages(const Ref<ZQOutline>& chapter) {
    if (isClosed) return AsyncTask<>::cancelled();
    // Pictures already listed mean that the count was done before.
    if (!chapter->imageInfos.isEmpty()) return AsyncTask<>::withValue({});
    SerialChapters::locate(*book, *chapter, true);
    const int index = chapter->outlineIndex;
    // Fetching ahead and the reader may want the same chapter at once; the second caller gets the
    // task already waiting instead of starting another count.
    if (counts.contains(index)) return counts[index];
    kernel->getPageCountWithChapterNum(index, [self = QPointer(this), chapter](bool finished, int pageCount) {
        if (!self) return;
        // Taken out of the map before it is settled, so a retry after a failure begins a fresh
        // count.
        AsyncTask<> count = self->counts.take(chapter->outlineIndex);
        // An unfinished count says nothing about the file, so it is cancelled and the file stays.
        // Only a finished count of zero discards it.
        if (!finished) return void(count.cancel());
        if (pageCount > 0) return void(count.complete());
        self->cartoonDownLoadManager->discardChapter(chapter);
        count.fail({"ZQReaderDomain", -1, "章节文件已损坏，请重新下载"});
    });
    return counts[index];
}

void ZQOriginalCartoonViewController::showBuyInfoForChapter(const Ref<ZQOutline>& chapter,
                                                            const Block& bought) {
    make<ZQCartoonOrderViewContoller>(cartoonDownLoadManager)
        ->showFromViewController(this, book, chapter, {bought, [this] { reader().showRechargeView(); }});
}
