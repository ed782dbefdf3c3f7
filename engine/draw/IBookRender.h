#pragma once

#include "engine/canvas/RenderTarget.h"
#include "engine/fonts/FontRegistry.h"

#include <cstdint>
#include <memory>
#include <string>

namespace engine {

class DocumentLayout;
class CHtmlSnippetOutputSystem;

struct PageRequest {
    int pageIndex = 0;          // a rendered string has one page, 0
    int galleryImageIndex = -1; // the picture of the page's gallery to show; -1 leaves it as it is
    int animationTime = -1;     // milliseconds; -1 shows the page at rest
    // Is told all that is drawn, to write the page as HTML.
    CHtmlSnippetOutputSystem* snippet = nullptr;
};

enum RenderResult : int {
    PageDrawn = 0,
    NoTarget = -1,
    NoReader = 4000,
    NoPages = 5001,
    PageNotLaidOut = 6002,
    NoSuchPage = 6003,
    PageFailed = 6010,       // for want of memory, or over a WorkLimit; a part of it may have been drawn
    PageNeedsScripts = 6011, // empty: the book's scripts would fill it, and they don't run
};

// Draws laid-out pages and picture files, and knows the reader's fonts. Any thread may call any
// operation; one page is drawn at a time.
class IBookRender {
public:
    virtual ~IBookRender() = default;

    // On an error other than PageFailed the bitmap stays untouched.
    virtual RenderResult drawPage(const DocumentLayout* layout, const RenderTarget& target,
                                  const PageRequest& request) = 0;
    virtual bool drawImageFile(const std::string& path, const RenderTarget& target,
                               bool throughResourceReader, const Rect& rect) = 0;

    // 0.
    virtual int registerFont(const std::string& name, const std::string& path, FontSlot slot, bool force) = 0;
    virtual int replaceFont(const std::string& name, const std::string& path, FontSlot slot) = 0;
    virtual int setKaiFont(const std::string& name, const std::string& path) = 0;
    virtual int setHeiFont(const std::string& name, const std::string& path) = 0;
    virtual int setFangSongFont(const std::string& name, const std::string& path) = 0;
    virtual int setFallbackFont(const std::string& name, const std::string& path) = 0;
    // Forgets all registered fonts.
    virtual int resetFontEngine() = 0;

    // The natural size; 0 and 0 when the file is no picture. Always 1.
    virtual int getImageFileSize(const std::string& path, int* width, int* height,
                                 bool throughResourceReader) = 0;
    // Decodes into a buffer of exactly that size; leaves it untouched when the picture can't be had.
    // Always 1.
    virtual int decodeImageFile(const std::string& path, int width, int height, void* buffer,
                                PixelFormat pixelFormat, bool throughResourceReader) = 0;
};

}
