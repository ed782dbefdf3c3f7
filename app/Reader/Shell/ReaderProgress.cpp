/*
 * Ties the progress slider to the page on show, in both directions. A new page comes in through
 * showPage, which marks its chapter in the contents, moves the thumb and stores the progress. A
 * drag runs the other way: touch down puts up a preview, value changes refresh it, and the release
 * jumps through gotoValue. Both share shownValue, which is empty between beginCounting and
 * endCounting, so that meanwhile neither a page nor a release moves the slider.
 */
#include "app/Reader/Shell/ReaderProgress.h"

#include "app/Reader/Shell/ReaderControls.h"
#include "app/Reader/SidePanel/ZQReaderCategoryViewController.h"
#include "app/Services/Reading/ReaderClicks.h"
#include "platform/core/Now.h"

namespace {
constexpr double previewHeight = 105;
constexpr QSizeF pageLabelSize(80, 35);
}

ReaderProgress::ReaderProgress(ZQEpubContentViewController& content, ReaderControls& controls,
                               ZQReaderCategoryViewController& contents)
    : content(content),
      controls(controls),
      contents(contents),
      slider(*controls.bottomView->progressSlider),
      book(*content.readBook) {
    slider.addTarget(this, &ReaderProgress::progressSliderTouchDown, UIControl::TouchDown);
    slider.addTarget(
        this, [this] { updatePreview(true); }, UIControl::ValueChanged);
    // A cancelled touch ends the drag like a release, otherwise the preview would stay on the
    // screen.
    slider.addTarget(this, &ReaderProgress::progressSliderValueDidChanged,
                     UIControl::TouchUpInside | UIControl::TouchUpOutside | UIControl::TouchCancel);
    slider.addActionForPreviosValueThumb(this, [this] {
        progressSliderValueDidChanged();
        addReaderClick("undoSliping");
    });
}

bool ReaderProgress::countsChapters() const {
    // Without a list of contents even a book read by chapter counts pages, so the slider doesn't
    // get a maximum of 0 chapters.
    return MediaType::isReadByChapter(book.getBookType()) && !contents.outlines().isEmpty();
}

int ReaderProgress::sliderValue() const { return int(slider.value()); }

void ReaderProgress::beginCounting() {
    shownValue.reset();
    slider.resetPreviosValue();
    controls.bottomView->setIsCounting(true);
}

void ReaderProgress::endCounting() {
    controls.bottomView->setIsCounting(false);
    slider.setMaximumValue(countsChapters() ? double(contents.outlines().size()) : content.pageCount());
    // Has to be set before showPage, which stops early while shownValue is empty.
    shownValue = sliderValue();
    showPage(content.contentView()->curContentPageView());
}

void ReaderProgress::showPage(const UIView* pageView) {
    if (const Ref<ZQOutline> chapter = content.chapterForPageView(pageView)) {
        // The index alone isn't enough: the entry at that place must be this very chapter,
        // otherwise none is marked as the current one.
        const bool isListed = contents.outlines().value(chapter->chapterIndex) == chapter;
        contents.setCurChapterIndex(isListed ? chapter->chapterIndex : ZQReaderCategoryViewController::None);
    }
    // The contents follow the page even during counting; the slider and the shelf wait until the
    // count is known.
    if (!shownValue || !pageView) return;

    // Chapter indexes start at 0 and the slider at 1, so index 4 gives 5. With no current chapter
    // max lifts the index to 0, which gives 1.
    const int value =
        countsChapters() ? std::max(0, contents.curChapterIndex()) + 1 : content.pageNumForPageView(pageView);
    if (value < 1) return;
    shownValue = std::min(value, int(slider.maximumValue()));
    // The thumb isn't pulled from under the finger; shownValue is up to date all the same for when
    // it lets go.
    if (!slider.isTracking()) slider.setValue(*shownValue);
    if (!content.isCurrentEndingPageView()) saveReadProgress(); // a locked chapter leads there too
}

void ReaderProgress::saveReadProgress() {
    // With 10 chapters, the last one gives 9.5 / 10 = 0.95 until its last page comes, and then 1.
    const float progress = readShare(*shownValue, int(slider.maximumValue()), content.isAtLastPageOfText());
    // Asked apart from the share, because 1 may be stored already while the book isn't marked as
    // finished.
    const bool finishes = progress == 1 && !book.readingFinished();
    if (progress == book.readProgress && !finishes) return;

    book.readProgress = progress;
    if (finishes) {
        book.readFinishedTime = secondsSince1970();
        book.setReadingFinished(true);
        if (book.type == ZQEBook::Bought) addReaderClick("finishRead", {{"productId", book.bookId}});
    }
    book.saveToShelf();
}

Ref<ZQOutline> ReaderProgress::chapterUnderThumb() const {
    // Value 1 stands for index 0, in the chapters as in the pages.
    const int index = sliderValue() - 1;
    return countsChapters() ? contents.outlines().value(index) : content.chapterContainsPageNum(index);
}

void ReaderProgress::progressSliderTouchDown() {
    if (chapterPreviewView) return;
    chapterPreviewView = make<ZQChapterPreviewController>();
    chapterPreviewView->chapters = contents.outlines();
    UIView* strip = chapterPreviewView->view();
    updatePreview(false);
    if (controls.downloadFontTipBtn) controls.downloadFontTipBtn->setHidden(true);
    // With contents the whole strip goes above the bar. Without them just the page label does, as
    // there are no chapters to show.
    if (!contents.outlines().isEmpty()) return controls.addAboveBottomView(strip, previewHeight);

    const Ref<UILabel> label = chapterPreviewView->curPageNumLabel;
    label->setBackgroundColor(strip->backgroundColor());
    label->setTextAlignment(NSTextAlignment::Center);
    controls.addAboveBottomView(label, pageLabelSize.height());
    // Moves the label to the right end of where it was just placed, so it must be added first: a
    // right edge at 320 gives x = 240.
    label->setFrame({{label->right() - pageLabelSize.width(), label->y()}, pageLabelSize});
}

void ReaderProgress::updatePreview(bool animated) {
    if (!chapterPreviewView) return;
    const Ref<ZQOutline> chapter = chapterUnderThumb();
    chapterPreviewView->setCurSelectedIndex(
        chapter ? chapter->chapterIndex : ZQChapterPreviewController::BeforeFirst, animated);
    UILabel& label = *chapterPreviewView->curPageNumLabel;
    label.setText(QString("%1/%2").arg(sliderValue()).arg(int(slider.maximumValue())));
    label.setHidden(book.isSerial());
}

void ReaderProgress::removePreview() {
    // Empties the member first, so a further call does nothing and the next touch down can make a
    // new preview.
    const Ref<ZQChapterPreviewController> preview = std::exchange(chapterPreviewView, nullptr);
    if (!preview) return;
    preview->curPageNumLabel->removeFromSuperview();
    preview->view()->removeFromSuperview();
    if (controls.downloadFontTipBtn) controls.downloadFontTipBtn->setHidden(false);
}

void ReaderProgress::progressSliderValueDidChanged() {
    const int wanted = sliderValue();
    // If the jump fails, the thumb returns to the page on show. The whole number is set on
    // success, so a thumb let go at 12.7 rests at 12.
    if (shownValue) slider.setValue(gotoValue(wanted) ? wanted : *shownValue);
    removePreview();
    addReaderClick("sliping");
}

// False when the book stays where it is.
bool ReaderProgress::gotoValue(int value) {
    if (countsChapters()) {
        const Ref<ZQOutline> chapter = chapterUnderThumb();
        content.gotoPageWithOutline(chapter);
        // shownValue is left alone here; showPage sets it when the chapter's page comes.
        return chapter && chapter->isExist;
    }
    if (value == shownValue) return false;
    if (book.isReadPlanTraining) return content.training.gotoTrainingPageNum(value - 1);
    content.gotoPageNumber(value - 1);
    shownValue = value;
    return true;
}
