/*
 * Turns pages of a laid-out document, single picture files and drawings into pixels of a bitmap
 * that the caller supplies. For a request an output system is attached to that bitmap, fonts and
 * pictures come from the shared book resources, and PagePainter, drawDrawingFile or the output
 * itself does the painting. The glyph cache lives on between requests, so painting that uses it
 * runs under one mutex. Font registrations are passed on to the font engine of the same resources.
 */
#include "engine/draw/CBookRender.h"

#include "engine/base/Attempt.h"
#include "engine/book/DrawingFile.h"
#include "engine/canvas/IZQOutputSystem.h"
#include "engine/draw/DrawingPage.h"
#include "engine/draw/PagePainter.h"
#include "engine/fonts/CZQFontEngine.h"
#include "engine/layout/DocumentLayout.h"
#include "engine/readers/BaseReader.h"

#include <cmath>
#include <cstring>

namespace engine {

namespace {

// The first thing missing, from the layout down to the page, decides the result. drawPage counts
// on PageDrawn being zero: any other value ends the request there.
RenderResult selectPage(const DocumentLayout* layout, int index, const BasePage*& page) {
    if (!layout) return NoReader;
    if (layout->getPages().empty()) return NoPages;
    page = layout->getPage(index);
    if (!page) return NoSuchPage;
    return layout->isForDrawing() ? PageDrawn : PageNotLaidOut;
}

std::unique_ptr<IZQOutputSystem> attachOutput(const RenderTarget& target) {
    std::unique_ptr<IZQOutputSystem> output;
    createOutputSystem(target.kind, target.bitmap, output);
    if (!output || !output->attachBitmap(*target.bitmap)) return nullptr;
    output->setRenderFlags(target.renderFlags);
    output->setGamma(target.gamma);
    return output;
}

}

RenderResult CBookRender::drawPage(const DocumentLayout* layout, const RenderTarget& target,
                                   const PageRequest& request) {
    std::lock_guard lock(renderMutex);
    const BasePage* page = nullptr;
    if (RenderResult error = selectPage(layout, request.pageIndex, page)) return error;
    // The slide is kept in the page's view, so it has to be chosen before PagePainter runs; -1
    // leaves the present one.
    if (request.galleryImageIndex != -1) page->getView().setSlide(request.galleryImageIndex);
    auto output = attachOutput(target);
    if (!output) return NoTarget;
    auto engine = resources.getFonts();
    PageCanvas canvas{*output,
                      layout->getDocument(),
                      *layout,
                      *page,
                      layout->getDocument().getColours(),
                      *engine,
                      glyphs,
                      pictures,
                      request.animationTime,
                      target.clipToContent,
                      request.snippet,
                      {}};
    page->getView().setAnimationTime(request.animationTime);
    return attempt("drawing", [&] { PagePainter(canvas).draw(target.clip); }) ? PageDrawn : PageFailed;
}

bool CBookRender::drawImageFile(const std::string& path, const RenderTarget& target,
                                bool throughResourceReader, const Rect& rect) {
    std::lock_guard lock(renderMutex);
    // The rectangle may be mirrored, so the picture is asked for by absolute size: a left of 300
    // and a right of 100 ask for a width of 200. Without a picture no output is attached and the
    // bitmap stays as it was.
    auto picture = pictures.find(path, throughResourceReader, static_cast<int>(std::abs(rect.width())),
                                 static_cast<int>(std::abs(rect.height())));
    auto output = picture ? attachOutput(target) : nullptr;
    if (!output) return false;
    output->drawImage(*picture, rect, nullptr, 1);
    return true;
}

int CBookRender::registerFont(const std::string& name, const std::string& path, FontSlot slot, bool force) {
    resources.getFonts()->registerFontFile(name, path, slot, force);
    return 0;
}

// Forced, so the new font takes the slot even when it has one already.
int CBookRender::replaceFont(const std::string& name, const std::string& path, FontSlot slot) {
    return registerFont(name, path, slot, true);
}

int CBookRender::setKaiFont(const std::string& name, const std::string& path) {
    resources.getFonts()->setKaiFontFile(name, path);
    return 0;
}

int CBookRender::setHeiFont(const std::string& name, const std::string& path) {
    resources.getFonts()->setHeiFontFile(name, path);
    return 0;
}

int CBookRender::setFangSongFont(const std::string& name, const std::string& path) {
    resources.getFonts()->setFangSongFontFile(name, path);
    return 0;
}

int CBookRender::setFallbackFont(const std::string&, const std::string& path) {
    resources.getFonts()->setFallbackFontFile(path);
    return 0;
}

int CBookRender::resetFontEngine() {
    resources.resetFonts();
    return 0;
}

int CBookRender::getImageFileSize(const std::string& path, int* width, int* height,
                                  bool throughResourceReader) {
    // Either pointer may be null when only one measure is wanted. The answer is 1 in every case,
    // so the sizes alone tell what was found.
    PictureSize extent = pictures.naturalSize(path, throughResourceReader);
    if (width) *width = extent.width;
    if (height) *height = extent.height;
    return 1;
}

int CBookRender::decodeImageFile(const std::string& path, int width, int height, void* buffer,
                                 PixelFormat pixelFormat, bool throughResourceReader) {
    // Rows follow each other without padding: 100 pixels take 200 bytes as Rgb16 and 400 in
    // another format. The product is formed in 64 bits, where an int could overflow.
    int64_t rowBytes = int64_t(width) * (pixelFormat == PixelFormat::Rgb16 ? 2 : 4);
    BitmapTarget bitmap{width, height, pixelFormat, rowBytes, 96, buffer};
    const bool isDrawing = isDrawingFile(path);
    auto picture = isDrawing ? nullptr : pictures.find(path, throughResourceReader, width, height);
    RenderTarget target;
    target.bitmap = &bitmap;
    auto output = picture || isDrawing ? attachOutput(target) : nullptr;
    if (!output) return 1;
    // See-through parts would otherwise keep what the buffer held. It comes after the check above,
    // so a picture that isn't found leaves the buffer untouched.
    std::memset(buffer, 0, static_cast<size_t>(rowBytes) * height);
    const Rect all{0, 0, static_cast<float>(width), static_cast<float>(height)};
    if (picture) {
        output->drawImage(*picture, all, nullptr, 1);
    } else {
        // Only this branch hands on the shared glyph cache, so only it takes the lock.
        std::lock_guard lock(renderMutex);
        auto engine = resources.getFonts();
        attempt(path, [&] { drawDrawingFile({*output, *engine, glyphs, pictures, {}}, path, all); });
    }
    return 1;
}

}
