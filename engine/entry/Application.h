#pragma once

#include "engine/css/CSSStyleSheet.h"

#include <atomic>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class BookCache;
class CEpubBook;
class IBookRender;
class IResourceReader;
class PageStyle;
class StyleSheetCache;

// What all of the engine shares: the page style, the renderer and the open book.
class Application {
public:
    static Application& getInstance();

    // The program's, which changes it on one thread at a time. What it changes holds from resetLayout on.
    PageStyle& getPageStyle() { return *pageStyle; }
    // What documents are laid out with: never half of a change. The version tells old layouts from new ones.
    PageStyle getAppliedPageStyle() const;
    int getPageStyleVersion() const { return pageStyleVersion; }
    // Whether labels answer their alternate style.
    bool isAlternateStyleMode() const { return alternateStyleMode; }
    // Makes all layouts invalid.
    void resetLayout();
    void resetColors(int background, int foreground);
    IBookRender* getBookRender() const { return render.get(); }

    // The open book's package; empty until a book is opened. Whoever holds it keeps it past closeBook.
    std::shared_ptr<CEpubBook> getEpubBook();
    // The open book's documents, likewise.
    std::shared_ptr<BookCache> getBookCache();
    void closeBook();
    // For a document of this book; one that has been closed meanwhile leaves no fonts behind.
    void useBookFonts(const CEpubBook* book, const std::vector<CSSFontFace>& fonts);

    // The program's, not owned; null until it installs one.
    IResourceReader* getResourceReader() const { return resourceReader; }
    void setResourceReader(IResourceReader* reader) { resourceReader = reader; }
    // The folder that holds the icons of form controls.
    const std::string& getResourceFolder() const { return resourceFolder; }
    void setResourceFolder(std::string folder) { resourceFolder = std::move(folder); }

    // Whether text shows in traditional characters.
    bool isBig5EncodingEnabled() const { return big5Encoding; }
    void setBig5EncodingEnabled(bool enabled) { big5Encoding = enabled; }

    // Parsed sheets, shared by all readers of the book; null when there is none under the path.
    std::shared_ptr<const CSSStyleSheet> getStyleSheet(const std::string& path);
    // The sheet that counts from now on: one that another reader has put there first stays.
    std::shared_ptr<const CSSStyleSheet> putStyleSheet(const std::string& path,
                                                       std::shared_ptr<const CSSStyleSheet> sheet);
    // 0xRRGGBB; -1 for a name that is not in the table.
    static int getColorByName(std::string_view name);

    // The font as it was before the open book's package hid it.
    std::string decodeEmbeddedFont(std::string font, const std::string& path);
    int loadHyphenation(const std::string& folder);

private:
    Application();
    ~Application();

    std::unique_ptr<PageStyle> pageStyle;
    mutable std::mutex pageStyleMutex; // guards the applied style
    std::unique_ptr<PageStyle> appliedPageStyle;
    std::atomic<int> pageStyleVersion = 0;
    std::atomic<bool> alternateStyleMode = false;
    std::unique_ptr<IBookRender> render;
    std::unique_ptr<StyleSheetCache> styleSheets;
    std::atomic<IResourceReader*> resourceReader = nullptr;
    std::atomic<bool> big5Encoding = false;
    std::string resourceFolder;

    std::mutex bookMutex; // guards the open book
    std::shared_ptr<CEpubBook> epubBook;
    std::shared_ptr<BookCache> bookCache;
};

}
