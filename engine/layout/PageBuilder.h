#pragma once

#include "engine/layout/BasePage.h"
#include "engine/layout/LayoutJob.h"
#include "engine/layout/PageDecorator.h"

#include <memory>
#include <utility>

namespace engine {

class CGalleryPage;

// The pages of a layout: made when the first line needs them, closed when the layout has left them.
class PageBuilder {
public:
    PageBuilder(LayoutJob& job, const BaseLabel& root, PageList& pages, std::shared_ptr<LabelBoxes> boxes,
                const Rect& content, const Rect& paper)
        : job(job),
          pages(pages),
          boxes(std::move(boxes)),
          decorator(job, root, *this->boxes, content, paper) {}

    int count() const { return static_cast<int>(pages.size()); }
    BasePage& page(int index);
    // Where lines go: the page, or the picture of a gallery that is being laid out on it.
    BasePage& target(int index);
    int lineCount(int index) const; // of that place

    struct LinePlace {
        int page = -1;
        int line = -1;
    };
    // The line that holds the element, or where a strip begins; -1 for both when there is none yet.
    LinePlace findLine(int element) const;
    PageLine& line(LinePlace place) const { return *pages[place.page]->getLine(place.line); }
    // Puts the lines and boxes of a layout on the side on a page.
    void attach(int index, BasePage& source, float dy);

    // In a gallery each picture has a page of its own inside the page.
    bool fillSlides(bool on) { return std::exchange(fillsSlides, on); } // answers what held before
    bool isFillingSlides() const { return fillsSlides; }
    void beginSlide() { slide = nullptr; }
    void addSlidePicture(int index, int element, const Rect& rect);

    // For what is laid out on trial. Going back takes away all that was added since.
    struct Snapshot {
        int firstPage = 0;
        std::vector<BasePage::Extent> pages; // from the first one on that may still be added to

        bool isFirstPageEmpty() const { return pages.empty() || pages.front().lines == 0; }
    };
    Snapshot snapshot(int firstPage) const;
    void goBack(const Snapshot& to);
    // While it may go back by more than a page. Answers what held before.
    bool keepOpen(bool open) { return std::exchange(staysOpen, open); }
    // Also where pages are only counted: what was laid out on the side is still to be attached.
    void keepPlaces() { keepsPlaces = true; }
    // The blank lines that end a chapter get no pages to themselves, unless they fill many.
    void takeBackBlankPage();
    void finish();

    const std::shared_ptr<LabelBoxes>& labelBoxes() const { return boxes; }
    PageList& list() const { return pages; }

private:
    void closeBefore(int end);
    void close(BasePage& page);

    LayoutJob& job;
    PageList& pages;
    std::shared_ptr<LabelBoxes> boxes;
    PageDecorator decorator;
    int lookedAt = 0; // the last page before which others were closed
    bool staysOpen = false;
    bool keepsPlaces = false;
    bool fillsSlides = false;
    CGalleryPage* slide = nullptr;
};

}
