/*
 * Turns the bytes of a drawing file into a picture. The file is opened like a book with fixed
 * pages, laid out on a screen as large as the bitmap, and its first page is painted by the same
 * PagePainter as other pages. A flag for the thread keeps drawings from opening further drawings
 * inside themselves.
 */
#include "engine/draw/DrawingFile.h"

#include "engine/base/Attempt.h"
#include "engine/book/BookResources.h"
#include "engine/canvas/PaintLimit.h"
#include "engine/canvas/PictureDecoder.h"
#include "engine/canvas/RenderTarget.h"
#include "engine/draw/PagePainter.h"
#include "engine/fonts/CZQFontEngine.h"
#include "engine/fonts/GlyphCache.h"
#include "engine/layout/DocumentLayout.h"
#include "engine/readers/BookReader.h"

#include <algorithm>
#include <utility>

#include <QImage>

namespace engine {

namespace {

// It may show other pictures, but no drawings in which there are more.
thread_local bool isDrawing = false;

// A null image means that the file can't be opened, has no fixed pages or yields no page. The
// reader is given the style's address, so the style is declared first and outlives it.
QImage drawOn(QImage image, std::string_view file, const std::string& path) {
    PageStyle style;
    style.setScreenWidth(image.width());
    style.setScreenHeight(image.height());
    BookReader reader;
    reader.setPageStyle(&style);
    if (reader.openBuffer(file, path) != Opened || !reader.isPrePaginated()) return {};
    reader.restyle();
    DocumentLayout layout(reader, style);
    layout.run();
    if (!layout.getPage(0)) return {};

    // The output paints straight into the image's own memory. The caller moved the image in, so
    // bits() has no shared pixels to copy first.
    BitmapTarget bitmap{image.width(), image.height(), PixelFormat::Argb32, image.bytesPerLine(), 96,
                        image.bits()};
    RenderTarget target;
    target.bitmap = &bitmap;
    const auto output = attachOutput(target);
    if (!output) return {};
    output->getLimit().allowForFile(file.size());
    const auto fonts = BookResources::getInstance().getFonts();
    GlyphCache glyphs;
    PageCanvas canvas{*output,
                      reader,
                      layout,
                      *layout.getPage(0),
                      reader.getColours(),
                      *fonts,
                      glyphs,
                      BookResources::getInstance().getPictures(),
                      -1,
                      false};
    PagePainter(canvas).draw({0, 0, static_cast<float>(image.width()), static_cast<float>(image.height())});
    return image;
}

}

QImage drawDrawingFile(std::string_view file, const std::string& path, int width, int height) {
    constexpr int largest = 4000;
    const QSize natural = pictureSizeOf(file);
    // The size is checked first, so the flag is raised only when drawing goes on. No return may
    // stand between here and its reset, or this thread would draw no more drawings.
    if (natural.isEmpty() || std::exchange(isDrawing, true)) return {};
    QSize size = width > 0 && height > 0 ? QSize(width, height) : natural;
    // Keeps the shape: 8000 by 2000 becomes 4000 by 1000.
    if (std::max(size.width(), size.height()) > largest) size.scale(largest, largest, Qt::KeepAspectRatio);
    QImage image(size, QImage::Format_ARGB32_Premultiplied);
    QImage drawn;
    if (!image.isNull()) {
        // A new QImage holds undefined pixels, and the drawing needn't cover them all.
        image.fill(Qt::transparent);
        attempt(path, [&] { drawn = drawOn(std::move(image), file, path); });
    }
    isDrawing = false;
    return drawn;
}

}
