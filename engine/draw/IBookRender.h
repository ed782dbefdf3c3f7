#pragma once

#include "engine/draw/BitmapTarget.h"
#include "engine/draw/FontRegistry.h"
#include "engine/model/Geometry.h"

#include <cstdint>
#include <memory>
#include <string>

namespace engine {

class BasePage;
class BaseReader;
class CEBookParams;
class FontSource;
class PageLine;

// Where and how a page is drawn.
struct RenderTarget {
    static constexpr uint64_t SmoothImages = 2, SmoothShapes = 4, SmoothPaths = 8;

    int kind = 1; // the caller's bitmap
    BitmapTarget* bitmap = nullptr;
    Rect clip;
    uint64_t renderFlags = SmoothImages | SmoothShapes | SmoothPaths;
    float gamma = 1;
};

// Draws laid-out pages, and answers what layouts ask about fonts and pictures.
class IBookRender {
public:
    virtual ~IBookRender() = default;

    // 0, or an error: 4000 no reader, 5001 no pages, 6002 page not laid out, 6003 no such page.
    virtual int drawPage(BaseReader* reader, RenderTarget& target, const CEBookParams& params,
                         int animationTime) = 0;
    // Only between attachOutput and detachOutput.
    virtual int drawLine(BaseReader* reader, PageLine* line, BasePage* page, float dy, float dx) = 0;
    virtual bool drawImageFile(const std::string& path, RenderTarget& target, bool throughResourceReader,
                               const Rect& rect) = 0;

    virtual int registerFont(const std::string& name, const std::string& path, FontSlot slot, bool force) = 0;
    virtual int replaceFont(const std::string& name, const std::string& path, FontSlot slot) = 0;
    virtual int setKaiFont(const std::string& name, const std::string& path) = 0;
    virtual int setHeiFont(const std::string& name, const std::string& path) = 0;
    virtual int setFangSongFont(const std::string& name, const std::string& path) = 0;
    virtual int setFallbackFont(const std::string& name, const std::string& path) = 0;
    virtual int setDefaultFontSize(int size) = 0;
    // Forgets all registered fonts.
    virtual int resetFontEngine() = 0;

    // A font file inside the book; it goes with clearBookFonts.
    virtual bool useBookFont(const std::string& family, const std::string& pathInBook, int weight,
                             int style) = 0;
    virtual void removeBookFont(const std::string& family, int weight, int style) = 0;
    virtual void clearBookFonts() = 0;
    // When a book closes: its fonts and pictures go.
    virtual void forgetBook() = 0;

    // Where layouts get their fonts; any thread may ask it.
    virtual std::shared_ptr<FontSource> getFontSource() const = 0;

    // The natural size; 0 and 0 when the file is no picture. Always 1.
    virtual int getImageFileSize(const std::string& path, int* width, int* height,
                                 bool throughResourceReader) = 0;
    // Decodes into a buffer of exactly that size; leaves it untouched when the picture can't be had.
    // Always 1.
    virtual int decodeImageFile(const std::string& path, int width, int height, void* buffer,
                                PixelFormat pixelFormat, bool throughResourceReader) = 0;

    virtual int attachOutput(RenderTarget& target) = 0;
    virtual int detachOutput() = 0;
    virtual void pushTransform(const TransformMatrix& matrix) = 0;
    virtual void resetTransform() = 0;
    // Whether wide tables and code stay inside the text column.
    virtual void setClipToContent(bool clip) = 0;
};

}
