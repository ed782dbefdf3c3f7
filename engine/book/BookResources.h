#pragma once

#include "engine/book/PictureStore.h"
#include "engine/css/StyleSheetCache.h"

#include <memory>
#include <mutex>
#include <string>
#include <vector>

namespace engine {

class CEpubBook;
class CZQFontEngine;
class FontSource;

// What the documents of the open book share: its package, style sheets, fonts and pictures. Any thread may
// ask.
class BookResources {
public:
    static BookResources& getInstance();

    // Empty until a book is opened. Whoever holds it keeps it past `close`.
    std::shared_ptr<CEpubBook> getEpubBook();
    void close();

    // Parsed sheets by their paths.
    StyleSheetCache& getStyleSheets() { return styleSheets; }

    // The reader's fonts, those of the machine and those of the book.
    std::shared_ptr<CZQFontEngine> getFonts() const;
    std::shared_ptr<FontSource> getFontSource() const; // for one layout
    // Forgets all fonts, those of the reader too.
    void resetFonts();
    // For a document of this book; one that has been closed meanwhile leaves no fonts behind.
    void useFonts(const CEpubBook* book, const std::vector<CSSFontFace>& faces);

    PictureStore& getPictures() { return pictures; }

private:
    BookResources();
    ~BookResources();

    std::mutex bookMutex; // guards which book it is
    std::shared_ptr<CEpubBook> epubBook;
    mutable std::mutex fontsMutex; // guards which engine it is, not the engine
    std::shared_ptr<CZQFontEngine> fonts;
    StyleSheetCache styleSheets;
    PictureStore pictures;
};

}
