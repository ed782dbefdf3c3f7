/*
 * Owns what the open book's documents share and hands it out as shared pointers, so holders
 * outlast a close or a font reset. Where both mutexes are needed, bookMutex is taken first and
 * fontsMutex inside `getFonts`; the opposite order could deadlock.
 */
#include "engine/book/BookResources.h"

#include "engine/epub/CEpubBook.h"
#include "engine/files/EmbeddedFile.h"
#include "engine/files/ZLZipCatalog.h"
#include "engine/fonts/CZQFontEngine.h"
#include "engine/fonts/EngineFontSource.h"

namespace engine {

BookResources& BookResources::getInstance() {
    static BookResources instance;
    return instance;
}

BookResources::BookResources() : fonts(std::make_shared<CZQFontEngine>()) {}
BookResources::~BookResources() = default;

std::shared_ptr<CEpubBook> BookResources::getEpubBook() {
    std::lock_guard lock(bookMutex);
    if (!epubBook) epubBook = std::make_shared<CEpubBook>();
    return epubBook;
}

void BookResources::close() {
    std::lock_guard lock(bookMutex);
    epubBook.reset();
    styleSheets.clear();
    getFonts()->forgetBookFonts();
    pictures.clear();
    forgetEmbeddedFiles();
    ZLZipCatalog::clearAll();
}

std::shared_ptr<CZQFontEngine> BookResources::getFonts() const {
    std::lock_guard lock(fontsMutex);
    return fonts;
}

std::shared_ptr<FontSource> BookResources::getFontSource() const {
    return std::make_shared<EngineFontSource>(getFonts());
}

// Whoever already holds the former engine goes on using it.
void BookResources::resetFonts() {
    std::lock_guard lock(fontsMutex);
    fonts = std::make_shared<CZQFontEngine>();
}

void BookResources::useFonts(const CEpubBook* book, const std::vector<CSSFontFace>& faces) {
    // Held to the end, so that `close` can't come between the check and the adding of fonts.
    std::lock_guard lock(bookMutex);
    if (book != epubBook.get()) return;
    for (const CSSFontFace& face : faces) {
        // The reader holds its own share of the book, which therefore lives as long as the reader
        // does.
        const auto read = [book = epubBook, path = face.src] {
            return book->deobfuscateFont(PictureStore::readBookFile(path, false), path);
        };
        getFonts()->addBookFont(face.family, face.weight, face.italic, read, face.src);
    }
}

}
