#pragma once

#include "engine/book/PictureStore.h"
#include "engine/draw/IBookRender.h"
#include "engine/fonts/CZQFontEngine.h"
#include "engine/fonts/GlyphCache.h"

#include <mutex>

namespace engine {

class CBookRender : public IBookRender {
public:
    CBookRender();
    ~CBookRender() override;

    RenderResult drawPage(BaseReader* reader, const RenderTarget& target,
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

    void useBookFont(const std::string& family, const std::string& pathInBook, int weight,
                     int style) override;
    void removeBookFont(const std::string& family, int weight, int style) override;
    void clearBookFonts() override;
    void forgetBook() override;

    std::shared_ptr<FontSource> getFontSource() const override;

    int getImageFileSize(const std::string& path, int* width, int* height,
                         bool throughResourceReader) override;
    int decodeImageFile(const std::string& path, int width, int height, void* buffer, PixelFormat pixelFormat,
                        bool throughResourceReader) override;

private:
    std::shared_ptr<CZQFontEngine> fontEngine() const;

    mutable std::mutex fontsMutex; // guards which engine it is, not the engine
    std::shared_ptr<CZQFontEngine> fonts;
    PictureStore pictures;
    std::mutex renderMutex; // held while a page is drawn
    GlyphCache glyphs;
};

}
