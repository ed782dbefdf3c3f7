/*
 * Ties the settings, the renderer and the open book together in one object, made at its first use.
 * The book's cache is created on demand and given up in closeBook, so the next book starts with a
 * fresh one.
 */
#include "engine/entry/Application.h"

#include "engine/css/CSSParsing.h"
#include "engine/draw/CBookRender.h"
#include "engine/entry/BookCache.h"
#include "engine/files/HeapPages.h"
#include "engine/hyphens/Hyphenator.h"

namespace engine {

Application& Application::getInstance() {
    static Application instance;
    return instance;
}

Application::Application() : render(std::make_unique<CBookRender>()) {}
Application::~Application() = default;

void Application::resetLayout() {
    settings.applyPageStyle();
    getBookCache()->forgetLayouts();
}

std::shared_ptr<BookCache> Application::getBookCache() {
    std::lock_guard lock(bookMutex);
    if (!bookCache) bookCache = std::make_shared<BookCache>();
    return bookCache;
}

void Application::closeBook() {
    {
        std::shared_ptr<BookCache> closed; // ends behind the lock: to free so much takes its time
        // Declared after closed, so it is released before closed lets go of the cache. In the
        // other order the documents could be freed with bookMutex still held.
        std::lock_guard lock(bookMutex);
        if (bookCache) bookCache->close();
        closed.swap(bookCache);
        resources.close();
        settings.getPageStyle().setCSSPathLocked(false);
    }
    returnFreeMemory();
}

int Application::getColorByName(std::string_view name) { return cssNamedColor(name); }

int Application::loadHyphenation(const std::string& folder) {
    Hyphenator::loadPatterns(Hyphenator::english, folder);
    return 1;
}

}
