#pragma once

#include "engine/base/Geometry.h"
#include "engine/css/PageStyle.h"
#include "engine/layout/BasePage.h"

#include <atomic>
#include <memory>

namespace engine {

class BaseReader;
class FontSource;

// A document's pages on a page of one style. Once they are laid out nothing in them changes, so threads share
// them. The document must outlive them.
class DocumentLayout {
public:
    // Counted pages end where drawn ones do, but aren't fit for drawing.
    enum class Purpose { Drawing, Counting };

    // On the page that the document's type sizes follow from.
    explicit DocumentLayout(const BaseReader& document, Purpose purpose = Purpose::Drawing);
    // On another one, with the same type sizes. Without fonts of its own it measures with those of the book.
    DocumentLayout(const BaseReader& document, PageStyle pageStyle, Purpose purpose = Purpose::Drawing,
                   std::shared_ptr<FontSource> fonts = nullptr);
    DocumentLayout(const DocumentLayout&) = delete;
    DocumentLayout& operator=(const DocumentLayout&) = delete;

    // Makes the pages: of all the document, or of one label.
    void run(BaseLabel* part = nullptr);
    // From any thread. A layout that is cancelled has no pages.
    void cancel() { isCanceled = true; }

    const BaseReader& getDocument() const { return document; }
    const PageStyle& getPageStyle() const { return pageStyle; }
    // On a fixed page pictures have the page's own pixels.
    float getPictureScale() const;
    // In pixels; of text without a size of its own.
    float getFontSize() const { return fontSize; }
    // Of the program's page style.
    int getPageStyleVersion() const { return pageStyleVersion; }
    // Scales a pre-paginated page as a whole into the middle of the screen; any other stays where it is.
    TransformMatrix getScreenFit() const;

    bool isFinished() const { return finished; }
    // It ran out of memory or over its WorkLimit, and left no pages.
    bool hasFailed() const { return failed; }
    bool isForDrawing() const { return purpose == Purpose::Drawing; }

    const PageList& getPages() const { return pages; }
    int getPageCount() const { return static_cast<int>(pages.size()); }
    // For drawing, and to look at what it holds. Null when there is no such page.
    const BasePage* getPage(int index) const;
    // The line that holds an element, and its page; null when none does.
    const PageLine* findLine(int element, int& page) const;

private:
    void makePages(BaseLabel& root);

    const BaseReader& document;
    PageStyle pageStyle;
    const Purpose purpose;
    std::shared_ptr<FontSource> fonts; // until it has run
    const float fontSize;
    const int pageStyleVersion;
    std::atomic<bool> isCanceled = false;
    bool finished = false;
    bool failed = false;
    const BaseLabel* root = nullptr; // of what was laid out
    PageList pages;
};

}
