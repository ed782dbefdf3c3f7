/*
 * Puts fetching in front of the base class's way of showing pages. Jumps, bookmarks, outline
 * entries and turns into a missing chapter go through `whenPresent`, which shows a chapter whose
 * file is there and otherwise fetches it and starts over. `newestRequest` numbers these wishes, so
 * that an older one that ends late does nothing. `hasPreviousPage` and `hasNextPage` say no at the
 * edge of a missing chapter, which sends the turn to `fetchAndTurn`, while neighbouring chapters
 * are fetched ahead as pages are prepared.
 */
#include "app/Reader/Serial/ZQNovelContentViewController.h"

#include "app/Reader/Buying/ZQNovelOrderViewController.h"
#include "app/Reader/Ending/ZQNovelEndingPageView.h"
#include "app/Reader/Serial/MissingChapterPrompt.h"
#include "app/Reader/Serial/SerialChapters.h"
#include "app/Services/OpenBooks/Kernel/ChosenCharacters.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"

// A guest may have signed in since it was last asked for, and has loaded it for himself.
bool ZQNovelContentViewController::isPresent(ZQOutline& chapter) const {
    SerialChapters::locate(*readBook, chapter, false);
    return SerialChapters::isHere(chapter);
}

void ZQNovelContentViewController::setChapters(const QList<Ref<ZQOutline>>& rows) {
    if (!kernel()) return;
    const SerialChapters::List chapters = SerialChapters::readable(rows);
    for (const Ref<ZQOutline>& chapter : chapters)
        SerialChapters::locate(*readBook, *chapter, false);
    // The kernel gets the rows with their headings as well, because `renewChapters` compares the
    // next list with them.
    kernel()->setChapters(rows);
    kernel()->setOutlines(chapters);
}

bool ZQNovelContentViewController::renewChapters(const QList<Ref<ZQOutline>>& newest) {
    if (!kernel()) return false;
    // Taken before the list changes. When 10 chapters become 12 this is still the tenth, behind
    // which the ending stood, and the comparison below finds that the last one is now another.
    const Ref<ZQOutline> last = pages().lastChapter();
    const SerialChapters::List rows = SerialChapters::continued(kernel()->chapters(), newest);
    if (rows.isEmpty()) return false;
    setChapters(rows);
    if (pages().lastChapter() != last) replaceEndingAfter(last);
    return true;
}

// Who has come there already goes on to the new chapter, unless that has to be paid for.
void ZQNovelContentViewController::replaceEndingAfter(const Ref<ZQOutline>& chapter) {
    if (!isCurrentEndingPageView()) {
        if (contentView()->nextContentPageView()) // it may be the ending
            contentView()->setCurContentPageView(contentView()->curContentPageView());
        return;
    }
    // The base class is called directly, since this chapter was just read to its end and needs no
    // fetching. The reader stands on its last page, index 11 of 12, while the next chapter may
    // still be on its way.
    ZQEpubContentViewController::setCurPageViewWithOutline(chapter, chapter->pageCount - 1);
    const Ref<ZQOutline> next = pages().chapterAfter(*chapter);
    // A file that is already on the phone counts as paid for, whatever the flags in the list say.
    const bool isPaidFor = next->isFree || next->isTimeFree || next->isBought || isPresent(*next);
    if (isPaidFor) setCurPageViewWithOutline(next, 0);
}

Ref<ZQOutline> ZQNovelContentViewController::currentOutline() const {
    return pages().chapter(readBook->currentChapterNo());
}

void ZQNovelContentViewController::stopUsingKernel() {
    // Raised before the fetches are cancelled: a cancelled one counts as failed in `whenPresent`,
    // and would bring up a message or the order page if it were still awaited.
    ++newestRequest;
    removePrompt();
    ZQEpubContentViewController::stopUsingKernel();
    ChapterFetch::cancelAll(*readBook);
}

// Fetching

AsyncTask<> ZQNovelContentViewController::downloadChapter(const Ref<ZQOutline>& chapter,
                                                          ChapterFetch::Price price) {
    // A chapter that is there gives a finished task, so that its pages are counted below in either
    // case.
    const AsyncTask<> arrival = isPresent(*chapter) ? AsyncTask<>::withValue({})
                                                    : ChapterFetch::novelChapter(readBook, chapter, price);
    return arrival.then(this, [this, chapter](Nothing) {
        // Looked up again because the list or the file may have changed during the fetch, and
        // pages can be counted only for a chapter that has both.
        if (pages().chapter(chapter->outlineIndex) && isPresent(*chapter))
            kernel()->getPageCountWithChapterNum(chapter->outlineIndex, {});
    });
}

void ZQNovelContentViewController::prefetch(const Ref<ZQOutline>& chapter) {
    // The task is dropped, so a failure here shows nothing. The chapter is asked for again when
    // the reader gets to it.
    if (chapter && !isRefused(*readBook, *chapter)) downloadChapter(chapter, {});
}

void ZQNovelContentViewController::whenPresent(const Ref<ZQOutline>& chapter, const Block& show) {
    // A null chapter, as at either end of the list, leaves an earlier wish in force because the
    // number isn't raised.
    if (!chapter) return;
    const int request = ++newestRequest;
    removePrompt();
    if (isPresent(*chapter)) return SerialChapters::takeForComic(*chapter) ? emit isComic() : show();
    setBuyInfo(*chapter, nullptr); // its balance may be an old one
    // If wish 4 is still loading when wish 5 comes, 4 no longer equals `newestRequest` and its end
    // is passed over. Its download isn't stopped by that, and the file can serve later.
    const auto isAwaited = [=, this] { return request == newestRequest; };
    const auto fetch = [=, this](ChapterFetch::Price price) { return downloadChapter(chapter, price); };
    showLoadingWhile(this, ChapterFetch::forReader(this, readBook, chapter, fetch, isAwaited))
        .continueWith(this, [=, this](const AsyncTask<>& arrival) {
            const bool isHere = !arrival.takeError() && !arrival.isCancelled();
            // Success starts over instead of calling `show`, so the new file goes through the same
            // checks as one that was there before, including the one for a comic.
            if (isAwaited()) isHere ? whenPresent(chapter, show) : showFailure(chapter, show);
        });
}

// With a page on screen the reader stays there and gets a message or the order page. Without one a
// prompt with a button fills the gap, and `firstPlace` keeps the attempt so that a page turn can
// repeat it too.
void ZQNovelContentViewController::showFailure(const Ref<ZQOutline>& chapter, const Block& show) {
    if (speech.isOn()) delegate().ttsDidFinished();
    const Block tryAgain = [=, this] { whenPresent(chapter, show); };
    // `whenPresent` cleared this before fetching, so anything here has come since and means that
    // the chapter has to be bought. Null is taken for a network failure.
    const bool isForSale = buyInfo(*chapter) != nullptr;
    if (UIView* page = contentView()->curContentPageView()) {
        delegate().didScrollToPageView(page); // the slider goes back
        if (!isForSale) ZQHUD::alertWithMessage("网络质量太差，请稍后重试！", view());
    } else {
        firstPlace = tryAgain;
        prompt = isForSale ? showMissingChapterPrompt(*view(), "本章购买后可以阅读", {"购买", tryAgain})
                           : showMissingChapterPrompt(*view(), "网络质量太差，请稍后重试",
                                                      {"刷新", tryAgain, true});
    }
    if (isForSale) showBuyInfoForChapter(chapter, tryAgain);
}

void ZQNovelContentViewController::removePrompt() {
    if (prompt) std::exchange(prompt, nullptr)->removeFromSuperview();
}

void ZQNovelContentViewController::showBuyInfoForChapter(const Ref<ZQOutline>& chapter, const Block& bought) {
    make<ZQNovelOrderViewController>()->showFromViewController(
        this, readBook, chapter, {bought, [this] { delegate().showRechargeView(); }});
}

void ZQNovelContentViewController::batchDownloadNovelChapters(const ZQBatchBuyInfo& offer) {
    coverScreenWhile(
        this, ChapterFetch::novelChapters(readBook, offer.startChapterId, offer.endChapterId, offer.needPay));
}

// Going to a place

void ZQNovelContentViewController::setCurPageViewWithOutline(const Ref<ZQOutline>& chapter, int pageIndex) {
    // The base class is named in the block because a virtual call would come back here, find the
    // chapter present and call itself without end.
    whenPresent(chapter,
                [=, this] { ZQEpubContentViewController::setCurPageViewWithOutline(chapter, pageIndex); });
}

void ZQNovelContentViewController::gotoPageWithBookmark(const Ref<ZQBookMark>& mark, bool checkCurrentPage) {
    if (!mark) return;
    whenPresent(pages().chapter(mark->chapterIndex),
                [=, this] { ZQEpubContentViewController::gotoPageWithBookmark(mark, checkCurrentPage); });
}

void ZQNovelContentViewController::gotoPageWithOutline(const Ref<ZQOutline>& entry) {
    // The entry serves only for its index. What is located and shown is the record in the current
    // list, and an index without a chapter does nothing.
    const Ref<ZQOutline> chapter = entry ? pages().chapter(entry->outlineIndex) : nullptr;
    whenPresent(chapter, [=, this] { ZQEpubContentViewController::gotoPageWithOutline(chapter); });
}

// Turning

Ref<ZQOutline> ZQNovelContentViewController::missingChapterBeside(const UIView* view, PageSide side) const {
    // Null when there is no view or it isn't a page of text, as may be the case with the ending.
    const auto* pageView = qobject_cast<const ZQPageView*>(view);
    if (!pageView) return nullptr;
    const ZQBookPage& page = *pageView->page();
    const int outermost = side == PrevSide ? 0 : page.outline->pageCount - 1;
    // In a chapter of 12 pages only index 11 leads to the next chapter and only 0 to the one
    // before. A chapter with a count of 0 has -1 as its outermost index, so negative numbers are
    // ruled out first.
    if (page.pageNumber < 0 || page.pageNumber != outermost) return nullptr;
    const Ref<ZQOutline> beside = pages().chapter(page.outline->outlineIndex + int(side));
    return beside && !isPresent(*beside) ? beside : nullptr;
}

bool ZQNovelContentViewController::hasPreviousPage(const UIView* view) const {
    return ZQEpubContentViewController::hasPreviousPage(view) && !missingChapterBeside(view, PrevSide);
}

bool ZQNovelContentViewController::hasNextPage(const UIView* view) const {
    return ZQEpubContentViewController::hasNextPage(view) && !missingChapterBeside(view, NextSide);
}

void ZQNovelContentViewController::scrollToPreviousPage(bool animated) {
    // There may also be no earlier chapter at all. Then `missingChapterBeside` gives null and
    // `fetchAndTurn` ends without doing anything.
    if (!hasPreviousPage(contentView()->curContentPageView())) return fetchAndTurn(PrevSide);
    ZQEpubContentViewController::scrollToPreviousPage(animated);
}

void ZQNovelContentViewController::scrollToNextPage(bool animated) {
    if (!hasNextPage(contentView()->curContentPageView())) return fetchAndTurn(NextSide);
    ZQEpubContentViewController::scrollToNextPage(animated);
}

bool ZQNovelContentViewController::buysNextChapter() const {
    return ChapterFetch::buysByItself(*readBook) &&
           missingChapterBeside(contentView()->curContentPageView(), NextSide);
}

void ZQNovelContentViewController::fetchAndTurn(PageSide side) {
    const QPointer<UIView> from = contentView()->curContentPageView();
    // Without a page there is nothing to turn from, so the turn repeats the first attempt that
    // failed. Once there is a page, `firstPlace` is ignored even if it is still set.
    if (const Block retry = from ? Block() : firstPlace) return retry();
    if (side == NextSide && isCurrentEndingPageView()) emit isNearEnd();
    whenPresent(missingChapterBeside(from, side), [=, this] {
        // Whoever has moved to another page during the fetch stays there; turning now would skip a
        // page.
        if (from != contentView()->curContentPageView()) return;
        side == PrevSide ? ZQEpubContentViewController::scrollToPreviousPage(true)
                         : ZQEpubContentViewController::scrollToNextPage(true);
    });
}

void ZQNovelContentViewController::configPageViewBefore(ZQPageView* view, const ZQBookPage& existing) {
    ZQEpubContentViewController::configPageViewBefore(view, existing);
    prefetch(pages().chapterBefore(*view->page()->outline));
}

void ZQNovelContentViewController::configPageViewAfter(ZQPageView* view, const ZQBookPage& existing) {
    ZQEpubContentViewController::configPageViewAfter(view, existing);
    // Works one chapter ahead: when a page of chapter 5 is prepared, chapter 6 is asked for and
    // has the time of reading chapter 5 to arrive.
    prefetch(pages().chapterAfter(*view->page()->outline));
}

// Also when its ending was there before.
void ZQNovelContentViewController::contentScrollViewDidScrollToPage(ZQContentScrollView* pageViews,
                                                                    UIView* page, bool animated) {
    ZQEpubContentViewController::contentScrollViewDidScrollToPage(pageViews, page, animated);
    if (isCurrentEndingPageView()) emit isNearEnd();
}

// What the pages say

void ZQNovelContentViewController::calculeTotalPage() {
    // Nothing is counted here, but the delegate still hears of a beginning and an end, so it isn't
    // left waiting for a total.
    delegate().willCaculateTotalPage();
    delegate().didCaculateTotalPage();
}

void ZQNovelContentViewController::setChapterNameAndPageNumForPageView(ZQPageView* view) {
    ZQEpubContentViewController::setChapterNameAndPageNumForPageView(view);
    const ZQBookPage& page = *view->page();
    // The share read within the chapter, this page included: index 0 of 4 pages gives 25%, index 3
    // gives 100%. The lower bound of 1 avoids dividing by zero before the pages are counted.
    const float part = float(page.pageNumber + 1) / float(std::max(1, page.outline->pageCount));
    view->chapterNameLabel->setText(inChosenCharacters(page.outline->text));
    view->pageNumLabel->setText(QString::number(part * 100, 'f', 0) + '%');
}

Ref<UIView> ZQNovelContentViewController::endingPageView() {
    // Sent as soon as the ending is made, which can be before the reader reaches it, so that there
    // is time to look for newer chapters.
    emit isNearEnd();
    const auto ending = make<ZQNovelEndingPageView>(contentView()->bounds(), readBook);
    connect(ending.get(), &ZQNovelEndingPageView::followChanged, this,
            &ZQNovelContentViewController::followChanged);
    return asEndingPage(ending);
}

#include "moc_ZQNovelContentViewController.cpp"
