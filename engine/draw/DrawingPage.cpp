/*
 * Paints a drawing file into a rectangle of an output that is already in use, by laying it out as
 * a document of its own and running PagePainter on its first page.
 */
#include "engine/draw/DrawingPage.h"

#include "engine/book/Settings.h"
#include "engine/draw/PagePainter.h"
#include "engine/layout/DocumentLayout.h"
#include "engine/readers/BookReader.h"

#include <cmath>

namespace engine {

void drawDrawingFile(const DrawingTarget& target, const std::string& path, const Rect& rect) {
    PageStyle style = Settings::getInstance().getAppliedPageStyle();
    // The rectangle is the drawing's screen, so it is laid out for the size at which it appears,
    // rounded to whole pixels.
    style.setScreenWidth(static_cast<int>(std::lround(rect.width())));
    style.setScreenHeight(static_cast<int>(std::lround(rect.height())));
    BookReader drawing;
    drawing.setPageStyle(&style);
    if (drawing.openFile(path) != Opened) return;
    DocumentLayout layout(drawing, style);
    layout.run();
    const BasePage* page = layout.getPage(0);
    if (!page) return;

    PageCanvas canvas{target.output, drawing,         layout, *page, PageColours(), target.fonts,
                      target.glyphs, target.pictures, -1,     true,  nullptr,       target.transform,
                      true};
    // The page is laid out from 0, 0. For a rectangle at 30, 40 this moves its corner there.
    TransformScope moved(canvas, {1, 0, 0, 1, rect.left, rect.top});
    PagePainter(canvas).draw({0, 0, rect.width(), rect.height()});
}

}
