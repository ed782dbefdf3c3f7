#pragma once

#include "app/Services/OpenBooks/Kernel/ZQClickResult.h"
#include "app/Services/OpenBooks/Kernel/ZQEngineKernel.h"

// EPUB books, packed or as a folder, single HTML files, and the folder of a serial's chapters.
class ZQEpubKernel : public ZQEngineKernel {
    Q_OBJECT
public:
    bool isTrial = false; // to be said before it is asked for anything

    bool hasContent() override;
    QString getBookName();
    QImage getBookCoverWithSize(QSizeF size) { return coverOfBook(documentPath(), size); }
    // Null when the book has none. Needs no open book, and may run on any thread.
    static QImage coverOfBook(const QString& path, QSizeF size);
    bool onlySupportLandscape();
    bool isTTSSupported();
    bool isBig5Supported();
    QString bookModVersion();
    QString readPlanWeight(); // JSON; empty when the book has none

    int getPageIndexByAnchor(const QString& anchor, const Ref<ZQOutline>& outline) override;

    // Nothing when no object is there.
    std::optional<ZQClickResult> clickOnPage(const ZQPageModelProtocol& page, QPointF point);

    // What lies on a page besides text.
    ZQGalleryInfo getGalleryInfoWithOutline(const Ref<ZQOutline>& outline, int pageIndex);
    bool hasTextInGallery(const Ref<ZQOutline>& outline, int pageIndex, int galleryImage);
    QList<ZQInteractiveBlock> getInteractiveBlocksWithOutline(const Ref<ZQOutline>& outline, int pageIndex);
    QImage renderInteractiveBlockWithOutline(const Ref<ZQOutline>& outline, int pageIndex, int blockIndex);
    QList<ZQGifInfo> getGifInfosWithOutline(const Ref<ZQOutline>& outline, int pageIndex);
    QList<ZQVideoInfo> getVideoInfo(const Ref<ZQOutline>& outline, int pageIndex);
    QList<ZQCoverRectInfo> getCoverRects(const Ref<ZQOutline>& outline, int pageIndex);
    // Covers the answer or shows it, from the next drawing on.
    void changeCoverRectState(const Ref<ZQOutline>& outline, int pageIndex, int coverIndex);

    // Files inside the book.
    QImage imageWithFilePath(const QString& path, QSize most = {});
    bool saveFile(const QString& path, const QString& destination);

    // Reading plans measure progress in text, pictures counting by their area times a weight. Files are named
    // by their outlineIndex; a total below 1 stands for the book's own.
    void calcEndElementIndexByReadRate(int startFile, int startElement, float rate, int total, float weight,
                                       int& endFile, int& endElement);
    float calcReadRate(int startFile, int startElement, int endFile, int endElement, int total, float weight);
    // What comes before an element of a file; the whole file for -1.
    int convertIndexToWeightedIndex(const Ref<ZQOutline>& outline, int elementIndex, float weight);
    float imageWeighted() const { return imageWeight; }
    // Whether counting the book also measures what it has measured before.
    void setCalcHtmlWeightedCount(bool calculates) { measuresAlways = calculates; }
    bool isCalcHtmlWeightedCount() const { return measuresAlways; }

protected:
    Structure readStructure() override;
    engine::CInterface& engineFace() const override;
    bool openInEngine(const QString& path) override;
    engine::CEBookParams paramsFor(const ZQOutline& outline, int pageNumber = -1) const override;
    std::pair<int, int> engineColors(const ZQPageStyle& style) const override;
    double lineSpacing(const ZQPageStyle& style) const override { return style.verticalSpaceFactor; }
    int measureText(const ZQOutline& outline) override;
    int weightedTextCount(const ZQOutline& outline, int kept) override;

private:
    static constexpr float usualImageWeight = 2;
    std::atomic<float> imageWeight{usualImageWeight};
    std::atomic<bool> measuresAlways{false};
};
