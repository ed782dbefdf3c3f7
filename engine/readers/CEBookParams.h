#pragma once

#include <string>
#include <string_view>

namespace engine {

class PageStyle;

// How a content file is read.
enum class BookType : int {
    Epub = 1, // an XHTML file, or the caller's bytes holding one
    Txt = 3,  // a range of bytes
    Text = 5, // a string
};

// Names one content file for an engine call, and what of it the call concerns. Copies share the caller's
// bytes and page style.
class CEBookParams {
public:
    CEBookParams(std::string filePath, BookType bookType);

    const std::string& getFilePath() const { return filePath; }
    void setFilePath(std::string path);
    BookType getBookType() const { return bookType; }
    void setBookType(BookType type);

    // -1 for none, also for the next three.
    int getPageIndex() const { return pageIndex; }
    void setPageIndex(int index) { pageIndex = index; }
    int getGalleryImageIndex() const { return galleryImageIndex; }
    void setGalleryImageIndex(int index) { galleryImageIndex = index; }

    // The range of a plain text chapter, the end not included.
    int getStartByte() const { return startByte; }
    void setStartByte(int offset);
    int getEndByte() const { return endByte; }
    void setEndByte(int offset);

    // Content that is read in place of the file; not owned.
    std::string_view getBuffer() const { return buffer; }
    void setBuffer(std::string_view bytes);

    const std::u16string& getHtmlString() const { return text; }
    // The suffix tells texts apart that are laid out differently.
    void setHtmlString(std::string_view utf8, std::string_view keySuffix = {});

    // What the file's reader and layout are kept under.
    const std::string& getCacheKey() const { return cacheKey; }

    // Null for the page style that all share; not owned.
    PageStyle* getPageStyle() const { return pageStyle; }
    void setPageStyle(PageStyle* style) { pageStyle = style; }
    bool isNoCache() const { return noCache; }
    void setNoCache(bool skipsCache) { noCache = skipsCache; }

private:
    void updateCacheKey();

    std::string filePath;
    std::string cacheKey;
    std::u16string text;
    int pageIndex = -1;
    int galleryImageIndex = -1;
    int startByte = -1;
    int endByte = -1;
    BookType bookType;
    std::string_view buffer;
    PageStyle* pageStyle = nullptr;
    bool noCache = false;
};

}
