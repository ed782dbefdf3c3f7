#include "engine/entry/Application.h"

#include "engine/css/CSSParsing.h"
#include "engine/css/StyleSheetCache.h"
#include "engine/draw/CBookRender.h"
#include "engine/entry/BookCache.h"
#include "engine/epub/CEpubBook.h"
#include "engine/files/HeapPages.h"
#include "engine/files/ZLZipCatalog.h"
#include "engine/model/PageStyle.h"
#include "engine/text/Hyphenator.h"

namespace engine {

Application& Application::getInstance() {
    static Application instance;
    return instance;
}

Application::Application()
    : pageStyle(std::make_unique<PageStyle>()),
      appliedPageStyle(std::make_unique<PageStyle>()),
      render(std::make_unique<CBookRender>()),
      styleSheets(std::make_unique<StyleSheetCache>()) {}

Application::~Application() = default;

PageStyle Application::getAppliedPageStyle() const {
    std::lock_guard lock(pageStyleMutex);
    return *appliedPageStyle;
}

void Application::resetLayout() {
    {
        std::lock_guard lock(pageStyleMutex);
        // Settled once for all copies.
        pageStyle->getFontSize();
        pageStyle->getDefaultFontSize();
        *appliedPageStyle = *pageStyle;
        alternateStyleMode = pageStyle->isAlternateStyleMode();
        ++pageStyleVersion;
    }
    getBookCache()->forgetLayouts();
}

void Application::resetColors(int background, int foreground) {
    pageStyle->setColors(background, foreground);
    std::lock_guard lock(pageStyleMutex);
    appliedPageStyle->setColors(background, foreground);
}

std::shared_ptr<CEpubBook> Application::getEpubBook() {
    std::lock_guard lock(bookMutex);
    if (!epubBook) epubBook = std::make_shared<CEpubBook>();
    return epubBook;
}

std::shared_ptr<BookCache> Application::getBookCache() {
    std::lock_guard lock(bookMutex);
    if (!bookCache) bookCache = std::make_shared<BookCache>();
    return bookCache;
}

void Application::closeBook() {
    {
        std::shared_ptr<BookCache> closed; // ends behind the lock: to free so much takes its time
        std::lock_guard lock(bookMutex);
        if (bookCache) bookCache->close();
        closed.swap(bookCache);
        epubBook.reset();
        styleSheets->clear();
        render->forgetBook();
        pageStyle->setCSSPathLocked(false);
        ZLZipCatalog::clearAll();
    }
    returnFreeMemory();
}

void Application::useBookFonts(const CEpubBook* book, const std::vector<CSSFontFace>& fonts) {
    std::lock_guard lock(bookMutex);
    if (book != epubBook.get()) return;
    for (const CSSFontFace& font : fonts)
        render->useBookFont(font.family, font.src, font.weight, font.italic);
}

std::shared_ptr<const CSSStyleSheet> Application::getStyleSheet(const std::string& path) {
    return styleSheets->get(path);
}

std::shared_ptr<const CSSStyleSheet> Application::putStyleSheet(const std::string& path,
                                                                std::shared_ptr<const CSSStyleSheet> sheet) {
    return styleSheets->put(path, std::move(sheet));
}

int Application::getColorByName(std::string_view name) { return cssNamedColor(name); }

std::string Application::decodeEmbeddedFont(std::string font, const std::string& path) {
    return getEpubBook()->deobfuscateFont(std::move(font), path);
}

int Application::loadHyphenation(const std::string& folder) {
    Hyphenator::loadPatterns(Hyphenator::english, folder);
    return 1;
}

}
