#pragma once

#include "app/Reader/Content/ZQEpubContentViewController.h"
#include "app/Reader/SidePanel/ZQChapterPreviewController.h"

class ReaderControls;
class ZQReaderCategoryViewController;
class ZQSlider;

// How far the book has been read. Keeps the slider, the contents and the shelf in step with the page, and
// leads to where the slider is dragged. The slider counts from 1: pages, or the chapters of a serial or
// monthly book.
class ReaderProgress : public Object {
public:
    ReaderProgress(ZQEpubContentViewController& content, ReaderControls& controls,
                   ZQReaderCategoryViewController& contents);

    // What the slider's value says of the book. Where it counts chapters, a look at the last one doesn't end
    // the book: it is half read until its last page comes.
    static float readShare(int value, int count, bool isAtLastPage) {
        return float(value == count && !isAtLastPage ? value - 0.5 : value) / float(count);
    }

    Ref<ZQChapterPreviewController> chapterPreviewView; // while the slider is dragged

    void beginCounting();
    void endCounting();
    void showPage(const UIView* pageView);

private:
    bool countsChapters() const;
    int sliderValue() const;
    Ref<ZQOutline> chapterUnderThumb() const;
    void saveReadProgress();

    void progressSliderTouchDown();
    void updatePreview(bool animated);
    void removePreview();
    void progressSliderValueDidChanged();
    bool gotoValue(int value);

    ZQEpubContentViewController& content;
    ReaderControls& controls;
    ZQReaderCategoryViewController& contents;
    ZQSlider& slider;
    ZQReadBook& book;
    std::optional<int> shownValue; // that of the page on show; none while pages are counted
};
