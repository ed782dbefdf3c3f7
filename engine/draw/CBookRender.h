#pragma once

#include "engine/draw/IBookRender.h"

#include <mutex>

namespace engine {

class CBookRender : public IBookRender {
public:
    CBookRender();
    ~CBookRender() override;

    int drawPage(BaseReader* reader, RenderTarget& target, const CEBookParams& params,
                 int animationTime) override;
    int drawLine(BaseReader* reader, PageLine* line, BasePage* page, float dy, float dx) override;
    bool drawImageFile(const std::string& path, RenderTarget& target, bool throughResourceReader,
                       const Rect& rect) override;

    int registerFont(const std::string& name, const std::string& path, FontSlot slot, bool force) override;
    int replaceFont(const std::string& name, const std::string& path, FontSlot slot) override;
    int setKaiFont(const std::string& name, const std::string& path) override;
    int setHeiFont(const std::string& name, const std::string& path) override;
    int setFangSongFont(const std::string& name, const std::string& path) override;
    int setFallbackFont(const std::string& name, const std::string& path) override;
    int setDefaultFontSize(int size) override;
    int resetFontEngine() override;

    bool useBookFont(const std::string& family, const std::string& pathInBook, int weight,
                     int style) override;
    void removeBookFont(const std::string& family, int weight, int style) override;
    void clearBookFonts() override;
    void forgetBook() override;

    std::shared_ptr<FontSource> getFontSource() const override;

    int getImageFileSize(const std::string& path, int* width, int* height,
                         bool throughResourceReader) override;
    int decodeImageFile(const std::string& path, int width, int height, void* buffer, PixelFormat pixelFormat,
                        bool throughResourceReader) override;

    int attachOutput(RenderTarget& target) override;
    int detachOutput() override;
    void pushTransform(const TransformMatrix& matrix) override;
    void resetTransform() override;
    void setClipToContent(bool clip) override;

private:
    struct Implementation;
    std::unique_ptr<Implementation> self;
};

}
