#pragma once

#include "app/Services/OpenBooks/Kernel/ZQBookLayoutCache.h"
#include "app/Services/OpenBooks/Kernel/ZQKernel.h"
#include "app/Services/OpenBooks/Kernel/ZQParserOperation.h"
#include "engine/entry/CInterface.h"

#include <shared_mutex>

// Books that the engine lays out: EPUB and plain text.
// The engine has one book open at a time. A kernel whose book another one has pushed out opens it again when
// it is asked next.
class ZQEngineKernel : public ZQKernel {
    Q_OBJECT
public:
    ~ZQEngineKernel() override;

    // False when the file is no such book; then nothing else has an answer.
    bool loadDocumentWithFilePath(const QString& path) override;
    void unloadDocument() override;

    // The first font of a slot stays until a page style brings another.
    static void registFontWithFiles(const QStringList& files);
    static void registEnglishFont(const QString& file);

    void syncPageStyleSettingToKernel() override;
    void resetBackgroundColor() override;

    void getTotalPageCountWithCompletion(const CountCompletion& completion) override;
    void getPageCountWithChapterNum(int chapter, const CountCompletion& completion) override;
    int pageCountInChapterNumber(int chapter) override;
    void cancel() override;

    using ZQKernel::imageOfPageNumber;
    QImage imageOfPageNumber(int pageNumber, int galleryImage, int chapter, int* pageType,
                             const QImage& background = {}) override;

    bool getPageStartIndex(int& start, int& end, int pageNumber, const Ref<ZQOutline>& outline) override;
    engine::PicturePart getPicturePart(int pageNumber, const Ref<ZQOutline>& outline) override;
    int getPageIndexByElementIndex(int elementIndex, const Ref<ZQOutline>& outline,
                                   double shareAbove = 0) override;

    QString getContentByPage(const ZQPageModelProtocol& page) override;
    ZQParagraph getParagraphWithOutline(const Ref<ZQOutline>& outline, int elementIndex, bool isFirst,
                                        bool searchForward) override;

    using ZQKernel::selectContentOnPage;
    QString selectContentOnPage(int pageNumber, const Ref<ZQOutline>& outline, QPointF start,
                                QPointF end) override;
    QString selectContentOnPage(const ZQPageModelProtocol& page, int startIndex, int endIndex) override;
    using ZQKernel::selectedRectsOnPage;
    QList<QRectF> selectedRectsOnPage(int pageNumber, const Ref<ZQOutline>& outline, QPointF start,
                                      QPointF end) override;
    QList<QRectF> selectedRectsOnPage(const ZQPageModelProtocol& page, int startIndex, int endIndex) override;
    std::pair<int, int> selectedElementLocationOnPage(const ZQPageModelProtocol& page, QPointF start,
                                                      QPointF end) override;
    int indexByPoint(QPointF point, const ZQPageModelProtocol& page) override;

    void searchTextWithOutline(const Ref<ZQOutline>& outline, const QString& text,
                               const SearchResult& result) override;

protected:
    // The right to ask the engine about this book, which stays open there as long as the right is held.
    // Empty when the kernel has no book. Who holds it must not ask for it again.
    using EngineUse = std::shared_lock<std::shared_timed_mutex>;
    EngineUse useEngine();

    virtual engine::CInterface& engineFace() const = 0;
    virtual bool openInEngine(const QString& path) = 0;
    virtual engine::CEBookParams paramsFor(const ZQOutline& outline, int pageNumber = -1) const = 0;
    // 0xRRGGBB each, or -1 for the book's own.
    virtual std::pair<int, int> engineColors(const ZQPageStyle& style) const;
    virtual double lineSpacing(const ZQPageStyle& style) const = 0;
    // How much there is to read in a chapter, for those who ask: as the layout cache keeps it, and as the
    // outline gets it, for which the kept one may do. -1 when it isn't known.
    virtual int measureText(const ZQOutline&) { return -1; }
    virtual int weightedTextCount(const ZQOutline&, int /*kept*/) { return -1; }

    // The whole book's, once it is counted.
    std::optional<ZQBookLayoutCache> layoutCache() const;

    struct Count {
        bool finished = false;
        int pages = 0;
        std::function<void()> keep; // puts the outcome into the outlines; runs on the main thread
    };
    using Counting = std::function<Count(const ZQParserOperation&)>;
    enum class Cancelled { EndsSilently, IsReported };
    void startBookCount(const Counting& counting, const CountCompletion& completion, Cancelled cancelled);
    void startChapterCount(const Counting& counting, const CountCompletion& completion, Cancelled cancelled);
    // Says where in the book each file and each entry begins, when their own pages are known.
    void numberPages();

private:
    static int interruptedLayouts(); // given up so far for whoever needed the engine alone
    void takeEngine();
    QImage backgroundOfPage(const QImage& background) const;
    int drawPage(const engine::CEBookParams& params, QImage& image, int* pageType) const;
    void pushPageStyle();
    void endCounts();
    void startCounting(const Counting& counting, const CountCompletion& completion, Cancelled cancelled,
                       std::function<void()> atEnd);

    Count countBook(const ZQParserOperation& operation, const QString& cachePath);
    bool layOutBook(const ZQParserOperation& operation, const QList<Ref<ZQOutline>>& files,
                    ZQBookLayoutCache& layout);
    bool layOut(const ZQParserOperation& operation, const ZQOutline& outline, ZQHtmlLayoutCache& pages);
    bool layOutOnce(const ZQOutline& outline, ZQHtmlLayoutCache& pages);
    void keepCounts(const ZQBookLayoutCache& layout, const QList<int>& weights);
    Count countChapter(const ZQParserOperation& operation, int chapter);

    void setLayoutCache(const std::optional<ZQBookLayoutCache>& layout);

    bool isOpen = false; // guarded by the engine's lock, like the next one
    QSize pageSize;
    std::atomic<bool> hasNewStyle{false}; // which the engine hasn't got yet
    std::atomic<QRgb> pageColor{0xffffffff};
    std::atomic<int> newestBookCount{0};
    std::atomic<int> cancels{0}; // counts from before the newest one are void

    mutable std::mutex layoutMutex; // guards the next one
    std::optional<ZQBookLayoutCache> layout;
};
