#pragma once

#include "app/Services/OpenBooks/Kernel/ZQPageModelProtocol.h"
#include "app/Services/OpenBooks/Kernel/ZQPageStyle.h"
#include "app/Services/OpenBooks/Kernel/ZQParagraph.h"
#include "platform/core/NSRange.h"

#include <functional>
#include <mutex>
#include <utility>

// An open book of any kind. This class says what every kind answers; a kind that can't do something answers
// as it stands here: nothing, -1 or an empty text.
// Points and rectangles are in points of the page, pages count from 0, chapters are positions in `outlines`.
// Any thread may ask; lists of the book and its counts change on the main thread.
class ZQKernel : public Object {
    Q_OBJECT
public:
    static constexpr int NotFound = -1;

    // The kernel for the kind of file; null when there is none. A book that can't be opened has no pages.
    static Ref<ZQKernel> kernelByLoadingDocumentPath(const QString& path);

    // For all books opened from now on.
    static void setCSSFilePath(const QString& path);
    static QString cssFilePath();
    static void setDefaultPageStyle(const Ref<ZQPageStyle>& style);
    static Ref<ZQPageStyle> defaultPageStyle();
    static void setHyphenResourcePath(const QString& folder);
    static QString getHyphenResourcePath();

    // Whether books show in traditional characters.
    static void setBig5EncodingEnabled(bool enabled);
    static QString convertStringBig5(const QString& text); // to traditional characters
    static QString convertStringGB(const QString& text);   // to simplified ones

    virtual bool loadDocumentWithFilePath(const QString& path);
    virtual void unloadDocument() {}
    QString documentPath() const;

    // The parts that the book is laid out in, and its table of contents. Serials put in lists of their own.
    QList<Ref<ZQOutline>> outlines();
    virtual void setOutlines(const QList<Ref<ZQOutline>>& outlines);
    QList<Ref<ZQOutline>> chapters();
    void setChapters(const QList<Ref<ZQOutline>>& chapters);
    virtual bool hasContent() { return !outlines().isEmpty(); } // whether there is anything to read
    // Where the content file with this outlineIndex stands in `outlines`; NotFound when it doesn't.
    int positionInOutlines(int outlineIndex);

    Ref<ZQPageStyle> pageStyle() const;
    void setPageStyle(const Ref<ZQPageStyle>& style);
    // Takes over changes of the page style. Counts that run end without an answer.
    virtual void syncPageStyleSettingToKernel() {}
    // Takes over the page style's colours; the pages stay as they are laid out.
    virtual void resetBackgroundColor() {}

    // Counts run in the background; the answer comes on the main thread. A count that is cancelled gives
    // none.
    using CountCompletion = std::function<void(bool finished, int count)>;
    virtual void getTotalPageCountWithCompletion(const CountCompletion&) {}
    virtual void getPageCountWithChapterNum(int, const CountCompletion&) {}
    // At once, on the calling thread.
    virtual int pageCountInChapterNumber(int) { return NotFound; }
    bool isComputePages() const { return computesPages; }
    int totalPageNumber() const { return totalPages; }
    // Ends all work in the background. Doesn't wait for it.
    virtual void cancel() {}

    // A page's picture, one pixel a point; null when there is no such chapter, and only the background when
    // the page can't be drawn. pageType gets the Flags of
    // ZQPageModelProtocol. A background of another size than the page is stretched over it.
    virtual QImage imageOfPageNumber(int pageNumber, const QImage& background = {});
    QImage imageOfPageNumber(int pageNumber, int chapter, int* pageType, const QImage& background = {}) {
        return imageOfPageNumber(pageNumber, 0, chapter, pageType, background);
    }
    virtual QImage imageOfPageNumber(int pageNumber, int galleryImage, int chapter, int* pageType,
                                     const QImage& background = {});

    // False when there is no such page.
    virtual bool getPageStartIndex(int& start, int& end, int pageNumber, const Ref<ZQOutline>& outline);
    virtual engine::PicturePart getPicturePart(int, const Ref<ZQOutline>&) { return {}; } // of a page
    virtual int getPageIndexByElementIndex(int, const Ref<ZQOutline>&, double = 0) { return -1; }
    virtual int getPageIndexByAnchor(const QString&, const Ref<ZQOutline>&) { return -1; }

    virtual QString getContentByPage(const ZQPageModelProtocol&) { return ""; }
    virtual ZQParagraph getParagraphWithOutline(const Ref<ZQOutline>& outline, int elementIndex, bool isFirst,
                                                bool searchForward);

    // Selection between two points in either order, or from one element to another.
    QString selectContentOnPage(const ZQPageModelProtocol& page, QPointF start, QPointF end);
    virtual QString selectContentOnPage(int pageNumber, const Ref<ZQOutline>& outline, QPointF start,
                                        QPointF end);
    virtual QString selectContentOnPage(const ZQPageModelProtocol& page, int startIndex, int endIndex);
    // Two equal points select the word there.
    QList<QRectF> selectedRectsOnPage(const ZQPageModelProtocol& page, QPointF start, QPointF end);
    virtual QList<QRectF> selectedRectsOnPage(int pageNumber, const Ref<ZQOutline>& outline, QPointF start,
                                              QPointF end);
    virtual QList<QRectF> selectedRectsOnPage(const ZQPageModelProtocol& page, int startIndex, int endIndex);
    QList<QRectF> selectedRectsOnPage(const ZQPageModelProtocol& page, QPointF point);
    // The elements under two points, in their order; -1 each when there are none.
    virtual std::pair<int, int> selectedElementLocationOnPage(const ZQPageModelProtocol& page, QPointF start,
                                                              QPointF end);
    virtual int indexByPoint(QPointF, const ZQPageModelProtocol&) { return -1; }

    // Searches a chapter on the calling thread. Ranges are elements of it; `stop` ends the search.
    using SearchResult =
        std::function<void(NSRange context, NSRange hit, const QString& contextText, bool& stop)>;
    virtual void searchTextWithOutline(const Ref<ZQOutline>&, const QString&, const SearchResult&) {}

    // A text as a picture, plain or HTML; sizes in pixels. With no height it is as high as the text.
    QImage renderString(const QString& text, bool asHtml, int width, int height, double verticalSpaceFactor,
                        const UIEdgeInsets& pageMargin);

    static QRectF screenBounds();
    static QRectF screenPixelBounds();

protected:
    struct Structure {
        QList<Ref<ZQOutline>> outlines;
        QList<Ref<ZQOutline>> chapters;
    };
    // Asked once for each book.
    virtual Structure readStructure() { return {}; }
    Structure& knownStructure(); // with the structure's lock held

    void setStructure(const Structure& known); // in place of reading it
    void setDocumentPath(const QString& path);
    void forgetStructure(); // when another book comes
    void setTotalPageNumber(int count) { totalPages = count; }

    std::atomic<bool> computesPages{false};

private:
    mutable std::mutex mutex; // guards the next two
    QString path;
    Ref<ZQPageStyle> style;

    std::mutex structureMutex; // guards the next one; taken before all other locks
    std::optional<Structure> structure;

    std::atomic<int> totalPages{0};
};
