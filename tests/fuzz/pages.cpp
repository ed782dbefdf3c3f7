// From a chapter's markup and styles to its drawn pages.
#include "engine/base/Attempt.h"
#include "engine/base/Log.h"
#include "engine/css/PageStyle.h"
#include "engine/draw/IBookRender.h"
#include "engine/entry/Application.h"
#include "engine/entry/CEpubInterface.h"
#include "engine/layout/DocumentLayout.h"
#include "engine/readers/BookReader.h"

#include <cstdint>
#include <set>

using namespace engine;

namespace {

// Small, since the work allowed for a page goes by its size.
constexpr int width = 300, height = 400;

// All of this is kept in the one Application, so it holds for every later input too.
void setUp() {
    setLogSink([](std::string_view) {});
    Application& application = Application::getInstance();
    application.setResourceFolder(SOURCE_FOLDER "/resources");
    application.loadHyphenation(SOURCE_FOLDER "/resources/Hyphen");
    PageStyle& style = application.getPageStyle();
    style.setScreenWidth(width);
    style.setScreenHeight(height);
    style.setMarginHorizontal(15);
    style.setMarginTop(20);
    style.setMarginBottom(20);
    style.setNumberOfCharsOneLine(16);
    application.resetLayout();
}

void draw(const DocumentLayout& layout, int page) {
    // Shared by all draws and not cleared between them. A row takes width * 4 = 1200 bytes, four
    // for each pixel.
    static std::vector<uint32_t> pixels(width * height);
    BitmapTarget bitmap{width, height, PixelFormat::Argb32, width * 4, 96, pixels.data()};
    RenderTarget target;
    target.bitmap = &bitmap;
    target.clip = {0, 0, width, height};
    // Even pages are drawn at a moment of their animations, odd ones with -1.
    const int animationTime = page % 2 ? -1 : 1500;
    Application::getInstance().getBookRender()->drawPage(&layout, target, {page, -1, animationTime});
}

}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    // A static is initialised once, so setUp() runs at the first input only.
    [[maybe_unused]] static const bool isSetUp = (setUp(), true);
    const std::string_view text(reinterpret_cast<const char*>(data), size);

    BookReader reader(SOURCE_FOLDER "/resources/style.css");
    // The input itself chooses the rendition, by having the word "viewport" anywhere.
    reader.setRendition(text.find("viewport") != text.npos, 0);
    int result = OpenFailed;
    // The picture cover.png lies beside it.
    const std::string path = SOURCE_FOLDER "/tests/engine/books/sampler/OEBPS/fuzzed.xhtml";
    // If openBuffer does not get to return, result is still OpenFailed and the input is given up.
    attempt(path, [&] { result = reader.openBuffer(text, path); });
    if (result != Opened) return 0;

    reader.restyle();
    DocumentLayout layout(reader);
    layout.run();
    const int count = layout.getPageCount();
    // The set drops pages that coincide: five pages give 0, 2 and 4, a single one gives just 0.
    for (int page : std::set{0, count / 2, count - 1})
        draw(layout, page);
    return 0;
}
