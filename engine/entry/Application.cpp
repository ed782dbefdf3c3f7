#include "engine/entry/Application.h"

#include "engine/css/CSSParsing.h"
#include "engine/draw/CBookRender.h"
#include "engine/entry/BookCache.h"
#include "engine/files/HeapPages.h"
#include "engine/layout/Hyphenator.h"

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
    const std::size_t used = usedHeap();
    {
        std::shared_ptr<BookCache> closed; // ends behind the lock: to free so much takes its time
        std::lock_guard lock(bookMutex);
        if (bookCache) bookCache->close();
        closed.swap(bookCache);
        resources.close();
        settings.getPageStyle().setCSSPathLocked(false);
    }
    // What most books held serves the next one, which would have to wait for it again.
    constexpr std::size_t worthReturning = 64 << 20;
    if (used > usedHeap() + worthReturning) returnFreeMemory();
}

int Application::getColorByName(std::string_view name) { return cssNamedColor(name); }

int Application::loadHyphenation(const std::string& folder) {
    Hyphenator::loadPatterns(Hyphenator::english, folder);
    return 1;
}

}
