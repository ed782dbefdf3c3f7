/*
 * Answers what lies at a point of a page or between two places on it: text, rectangles or element
 * indices. Each method holds an EngineUse while it asks the engine, names the page through
 * paramsFor, and converts points on the way in and rectangles on the way out. Without an outline
 * or the engine the answer is empty, or -1 for indices.
 */
#include "app/Services/OpenBooks/Kernel/ScreenPixels.h"
#include "app/Services/OpenBooks/Kernel/ZQEngineKernel.h"

namespace {

QList<QRectF> pointRects(const std::vector<engine::Rect>& rects) {
    QList<QRectF> result;
    for (const engine::Rect& rect : rects)
        result << pointRect(rect);
    return result;
}

}

QString ZQEngineKernel::selectContentOnPage(int pageNumber, const Ref<ZQOutline>& outline, QPointF start,
                                            QPointF end) {
    // An EngineUse made without arguments is false, so the check below also covers a missing
    // outline, which paramsFor would dereference.
    const EngineUse use = outline ? useEngine() : EngineUse();
    if (!use) return "";
    const engine::CEBookParams params = paramsFor(*outline, pageNumber);
    int first = -1, last = -1;
    if (!engineFace().getSelectedElementLocation(params, enginePoint(start), enginePoint(end), first, last))
        return "";
    std::u16string text;
    // The two places may come in reverse order: 40 and 12 are read as 12 to 40.
    engineFace().getSelectedContent(params, std::min(first, last), std::max(first, last), text);
    return QString::fromStdU16String(text);
}

// The indices go to the engine as they are; unlike above, nothing puts them in order.
QString ZQEngineKernel::selectContentOnPage(const ZQPageModelProtocol& page, int startIndex, int endIndex) {
    const EngineUse use = page.outline ? useEngine() : EngineUse();
    std::u16string text;
    if (use)
        engineFace().getSelectedContent(paramsFor(*page.outline, page.pageNumber), startIndex, endIndex,
                                        text);
    return QString::fromStdU16String(text);
}

QList<QRectF> ZQEngineKernel::selectedRectsOnPage(int pageNumber, const Ref<ZQOutline>& outline,
                                                  QPointF start, QPointF end) {
    const EngineUse use = outline ? useEngine() : EngineUse();
    if (!use) return {};
    const engine::CEBookParams params = paramsFor(*outline, pageNumber);
    std::vector<engine::Rect> rects;
    engine::PageRange word;
    // Two equal points enclose nothing, so the engine is asked for what it selects at that point.
    // The range it reports in word isn't used.
    if (start == end)
        engineFace().getSelectedRectsAtPoint(params, enginePoint(start), word, rects);
    else
        engineFace().getSelectedRects(params, enginePoint(start), enginePoint(end), rects);
    return pointRects(rects);
}

QList<QRectF> ZQEngineKernel::selectedRectsOnPage(const ZQPageModelProtocol& page, int startIndex,
                                                  int endIndex) {
    const EngineUse use = page.outline ? useEngine() : EngineUse();
    std::vector<engine::Rect> rects;
    if (use)
        engineFace().getSelectedRectsByIndex(paramsFor(*page.outline, page.pageNumber), startIndex, endIndex,
                                             rects);
    return pointRects(rects);
}

// The pair isn't sorted here, so a caller that needs the smaller index first must see to it. Both
// stay -1 without the engine.
std::pair<int, int> ZQEngineKernel::selectedElementLocationOnPage(const ZQPageModelProtocol& page,
                                                                  QPointF start, QPointF end) {
    const EngineUse use = page.outline ? useEngine() : EngineUse();
    int first = -1, last = -1;
    if (use)
        engineFace().getSelectedElementLocation(paramsFor(*page.outline, page.pageNumber), enginePoint(start),
                                                enginePoint(end), first, last);
    return {first, last};
}

int ZQEngineKernel::indexByPoint(QPointF point, const ZQPageModelProtocol& page) {
    const EngineUse use = page.outline ? useEngine() : EngineUse();
    if (!use) return -1;
    return engineFace().getElementIndexByPoint(paramsFor(*page.outline, page.pageNumber), enginePoint(point));
}
