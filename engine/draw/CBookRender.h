/*
 * Declares the renderer behind IBookRender, one object for pages, single pictures and fonts, which
 * draws on the shared book resources and keeps its own glyph cache.
 */
#pragma once

#include "engine/book/BookResources.h"
#include "engine/draw/IBookRender.h"
#include "engine/fonts/GlyphCache.h"

#include <mutex>

namespace engine {

class CBookRender : public IBookRender {
public:
    CBookRender();
    RenderResult drawPage(const DocumentLayout* layout, const RenderTarget& target,
                          const PageRequest& request) override;
    bool drawImageFile(const std::string& path, const RenderTarget& target, bool throughResourceReader,
                       const Rect& rect) override;

    int registerFont(const std::string& name, const std::string& path, FontSlot slot, bool force) override;
    int replaceFont(const std::string& name, const std::string& path, FontSlot slot) override;
    int setKaiFont(const std::string& name, const std::string& path) override;
    int setHeiFont(const std::string& name, const std::string& path) override;
    int setFangSongFont(const std::string& name, const std::string& path) override;
    int setFallbackFont(const std::string& name, const std::string& path) override;
    int resetFontEngine() override;

    int getImageFileSize(const std::string& path, int* width, int* height,
                         bool throughResourceReader) override;
    int decodeImageFile(const std::string& path, int width, int height, void* buffer, PixelFormat pixelFormat,
                        bool throughResourceReader) override;

private:
    // Must stay above pictures, which is initialised from it: members are set up in the order of
    // their declaration.
    BookResources& resources = BookResources::getInstance();
    PictureStore& pictures = resources.getPictures();
    // Also held for single picture files and for the drawings that decodeImageFile paints.
    std::mutex renderMutex; // held while a page is drawn
    // Lives as long as the renderer, so that glyphs can serve more than one request. drawPage and
    // decodeImageFile hand it on only with renderMutex held.
    GlyphCache glyphs;
};

}
