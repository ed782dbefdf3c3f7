#pragma once

#include "engine/book/BookResources.h"
#include "engine/book/Settings.h"

#include <memory>
#include <mutex>
#include <string>
#include <string_view>

namespace engine {

class BookCache;
class IBookRender;

// The engine as programs see it: their settings, the renderer and the open book.
class Application {
public:
    static Application& getInstance();

    // See Settings; what the program changes here holds from resetLayout on.
    PageStyle& getPageStyle() { return settings.getPageStyle(); }
    PageStyle getAppliedPageStyle() const { return settings.getAppliedPageStyle(); }
    int getPageStyleVersion() const { return settings.getPageStyleVersion(); }
    // Makes all layouts invalid.
    void resetLayout();
    void resetColors(int background, int foreground) { settings.setColors(background, foreground); }
    IResourceReader* getResourceReader() const { return settings.getResourceReader(); }
    void setResourceReader(IResourceReader* reader) { settings.setResourceReader(reader); }
    void setResourceFolder(std::string folder) { settings.setResourceFolder(std::move(folder)); }
    bool isBig5EncodingEnabled() const { return settings.isBig5EncodingEnabled(); }
    void setBig5EncodingEnabled(bool enabled) { settings.setBig5EncodingEnabled(enabled); }

    IBookRender* getBookRender() const { return render.get(); }
    // The open book's package; empty until a book is opened.
    std::shared_ptr<CEpubBook> getEpubBook() { return resources.getEpubBook(); }
    // The open book's documents. Whoever holds them keeps them past closeBook.
    std::shared_ptr<BookCache> getBookCache();
    void closeBook();

    // 0xRRGGBB; -1 for a name that is not in the table.
    static int getColorByName(std::string_view name);
    int loadHyphenation(const std::string& folder);

private:
    Application();
    ~Application();

    Settings& settings = Settings::getInstance();
    BookResources& resources = BookResources::getInstance();
    std::unique_ptr<IBookRender> render;

    std::mutex bookMutex; // guards which cache it is
    std::shared_ptr<BookCache> bookCache;
};

}
