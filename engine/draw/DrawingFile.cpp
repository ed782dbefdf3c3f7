#include "engine/draw/DrawingFile.h"

#include "engine/base/Attempt.h"
#include "engine/book/BookResources.h"
#include "engine/canvas/PictureDecoder.h"
#include "engine/canvas/RenderTarget.h"
#include "engine/draw/PagePainter.h"
#include "engine/fonts/CZQFontEngine.h"
#include "engine/fonts/GlyphCache.h"
#include "engine/layout/DocumentLayout.h"
#include "engine/readers/BookReader.h"
#include "engine/svg/CSVGLabel.h"

#include <algorithm>
#include <utility>

#include <QImage>

namespace engine {

namespace {

// It may show other pictures, but no drawings in which there are more.
thread_local bool isDrawing = false;

QImage drawOn(QImage image, std::string_view file, const std::string& path, QSize natural) {
    PageStyle style;
    style.setScreenWidth(image.width());
    style.setScreenHeight(image.height());
    BookReader reader;
    reader.setPageStyle(&style);
    const Rect page{0, 0, static_cast<float>(natural.width()), static_cast<float>(natural.height())};
    const CSVGLabel* drawing = reader.openDrawing(file, path, page);
    if (!drawing) return {};
    reader.restyle();
    DocumentLayout layout(reader, style);
    layout.run();
    if (!layout.getPage(0)) return {};

    BitmapTarget bitmap{image.width(), image.height(), PixelFormat::Argb32, image.bytesPerLine(), 96,
                        image.bits()};
    RenderTarget target;
    target.bitmap = &bitmap;
    const auto output = attachOutput(target);
    if (!output) return {};
    // Its own plane may begin anywhere.
    const float scale = layout.getScreenFit().a;
    const Rect& viewed = drawing->getViewBox();
    const Point start{viewed.left * scale, viewed.top * scale};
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
                      false,
                      nullptr,
                      {1, 0, 0, 1, -start.x, -start.y}};
    output->setMatrix(canvas.transform);
    PagePainter(canvas).draw({start.x, start.y, start.x + static_cast<float>(image.width()),
                              start.y + static_cast<float>(image.height())});
    return image;
}

}

QImage drawDrawingFile(std::string_view file, const std::string& path, int width, int height) {
    constexpr int largest = 4000;
    const QSize natural = pictureSizeOf(file);
    if (natural.isEmpty() || std::exchange(isDrawing, true)) return {};
    QSize size = width > 0 && height > 0 ? QSize(width, height) : natural;
    if (std::max(size.width(), size.height()) > largest) size.scale(largest, largest, Qt::KeepAspectRatio);
    QImage image(size, QImage::Format_ARGB32_Premultiplied);
    QImage drawn;
    if (!image.isNull()) {
        image.fill(Qt::transparent);
        attempt(path, [&] { drawn = drawOn(std::move(image), file, path, natural); });
    }
    isDrawing = false;
    return drawn;
}

}
