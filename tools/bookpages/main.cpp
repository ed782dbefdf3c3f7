/*
 * Lays out a book chapter by chapter and, as the options ask, prints, draws, saves or times its
 * pages. main sets the page style, opens the book and hands the chapters to showBook, which passes
 * each page to showPage. Style and layouts live in the engine's shared objects, so setUpPage must
 * run before the first chapter is laid out. The exit code is 2 for bad arguments, 1 when the book
 * or part of it failed, otherwise 0.
 */
#include "Book.h"
#include "Options.h"
#include "PageText.h"

#include "engine/canvas/PixelMemory.h"
#include "engine/draw/IBookRender.h"
#include "engine/draw/UnseenText.h"
#include "engine/entry/Application.h"
#include "engine/entry/BookCache.h"
#include "engine/entry/CEpubInterface.h"
#include "engine/files/HeapPages.h"
#include "engine/fonts/InstalledFonts.h"
#include "platform/core/DeepStacks.h"

#include <chrono>
#include <filesystem>
#include <iostream>

#include <QImage>

#include <sys/resource.h>

using namespace engine;

namespace {

// Runs from its construction, on a clock that changes to the system time don't disturb.
class Stopwatch {
public:
    double milliseconds() const {
        return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
    }

private:
    std::chrono::steady_clock::time_point start = std::chrono::steady_clock::now();
};

// All but pages are milliseconds. layout and draw are sums over the book; open and firstPage are
// read from the stopwatch started in main, so firstPage includes open.
struct Times {
    int pages = 0;
    double open = 0;
    double layout = 0;
    double draw = 0;
    double firstPage = 0;
};

// Resolves the running program's own path, so the resources are found from any working directory.
std::filesystem::path resourceFolder() {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path() / "resources";
}

void setUpPage(const Options& options) {
    PageStyle& style = Application::getInstance().getPageStyle();
    // A width of 750 gives side margins of 45 pixels, and 67.5 at top and bottom.
    float margin = static_cast<float>(options.width) * 0.06f;
    style.setScreenWidth(options.width);
    style.setScreenHeight(options.height);
    constexpr float pixelsPerInch = 163; // of a screen that shows pictures as they are
    // 326 dpi gives a scale of 2.
    style.setPictureScale(static_cast<float>(options.dpi) / pixelsPerInch);
    style.setMarginHorizontal(margin);
    style.setMarginTop(margin * 1.5f);
    style.setMarginBottom(margin * 1.5f);
    // Worked out after the width and margins, on which the content width depends. At least 1, even
    // when a character is wider than the content.
    int chars = std::max(1, style.getContentWidth() / options.fontSize);
    style.setNumberOfCharsOneLine(chars);
    style.setDefaultNumberOfCharsOneLine(chars);
    style.setCSSFilePath((resourceFolder() / "style.css").c_str());
    // The dark colour must match the one PageDrawer::draw fills the image with.
    if (options.night) style.setColors(0x111111, 0xBBBBBB);
    CEpubInterface::getInstance().resetLayout();
}

// Draws pages into one image that is reused. bitmap points straight at the pixels of image, so
// what the engine draws is what save writes. A QImage that shares its pixels with a copy gets new
// ones when written to, which would leave bitmap behind; keep no copies of it. The options are
// held by reference and must outlive the drawer.
class PageDrawer {
public:
    explicit PageDrawer(const Options& options)
        : options(options),
          image(makeImageToFill({options.width, options.height}, QImage::Format_ARGB32_Premultiplied)) {
        bitmap = {options.width,        options.height, PixelFormat::Argb32,
                  image.bytesPerLine(), options.dpi,    image.bits()};
    }

    bool draw(const CEBookParams& page) {
        // Wipes the page drawn before.
        image.fill(options.night ? 0xFF111111 : 0xFFFFFFFF);
        int type = 0;
        const int result = CEpubInterface::getInstance().drawPage(page, bitmap, type);
        // A page that needs scripts still counts as drawn.
        return result == EntryDone || result == PageNeedsScripts;
    }
    bool save(int number) const {
        char name[32];
        // Page 7 becomes "0007.png", so names sort in page order up to 9999.
        std::snprintf(name, sizeof name, "%04d.png", number);
        return image.save(QString::fromStdString((std::filesystem::path(options.pngFolder) / name).string()));
    }

private:
    const Options& options;
    QImage image;
    BitmapTarget bitmap;
};

void printText(const CEBookParams& page) {
    const LaidOutReader reader = Application::getInstance().getBookCache()->getLaidOutReader(page);
    std::cout << textOfPage(*reader.getPage(page.getPageIndex()), *reader) << '\f';
}

void printUnseen(const CEBookParams& page, int number) {
    const LaidOutReader reader = Application::getInstance().getBookCache()->getLaidOutReader(page);
    for (const UnseenText& unseen : findUnseenText(*reader.getLayout(), page.getPageIndex()))
        std::cout << "page " << number << ", " << unseen.why << ": " << unseen.text << '\n';
}

// Counts the page before asking whether it is wanted, so numbers run through the whole book from
// 1. False only when drawing or saving fails; a page that is passed over counts as good.
bool showPage(const Options& options, PageDrawer& drawer, const CEBookParams& page, Times& times) {
    int number = ++times.pages;
    if (!options.wants(number)) return true;
    if (options.printsText) printText(page);
    if (options.printsUnseen) printUnseen(page, number);
    // With --time pages are drawn even if no picture is kept, to have something to measure.
    if (options.pngFolder.empty() && !options.printsTime) return true;
    Stopwatch drawing;
    bool isDrawn = drawer.draw(page);
    // Taken before save, so writing the picture doesn't count as drawing.
    times.draw += drawing.milliseconds();
    return isDrawn && (options.pngFolder.empty() || drawer.save(number));
}

bool showBook(const Options& options, std::vector<CEBookParams> chapters, const Stopwatch& total,
              Times& times) {
    constexpr int forDrawing = 0;
    PageDrawer drawer(options);
    bool isWhole = true;
    for (CEBookParams& chapter : chapters) {
        Stopwatch layout;
        const int pageCount = CEpubInterface::getInstance().getPageCount(chapter, forDrawing);
        times.layout += layout.milliseconds();
        // A negative count marks a chapter that can't be read. The page loop is then skipped and
        // the next chapters are still shown.
        if (pageCount < 0) std::cerr << chapter.getFilePath() << " can't be read\n";
        isWhole &= pageCount >= 0;
        for (int page = 0; page < pageCount; page++) {
            // The index starts at 0 in each chapter, unlike the number showPage counts.
            chapter.setPageIndex(page);
            isWhole &= showPage(options, drawer, chapter, times);
            if (times.firstPage == 0) times.firstPage = total.milliseconds();
            // With --pages 3-8 this stops behind page 8, and later chapters are never laid out. At
            // least one page is counted here, so a last page of 0 never matches and the whole book
            // is laid out.
            if (times.pages == options.lastPage) return isWhole;
        }
    }
    return isWhole;
}

void printTimes(const Times& times) {
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    std::printf(
        "{\"pages\": %d, \"open_ms\": %.1f, \"layout_ms\": %.1f, \"draw_ms\": %.1f, \"first_page_ms\": %.1f, "
        "\"peak_mb\": %.1f}\n",
        times.pages, times.open, times.layout, times.draw, times.firstPage,
        static_cast<double>(usage.ru_maxrss) / 1024);
}

}

int main(int count, char** arguments) {
    useDeepStacks();
    useLargeHeapPages();
    // ru_maxrss is in kilobytes on Linux.
    Options options;
    if (!readOptions(count, arguments, options)) {
        std::cerr << usage;
        return 2;
    }
    // Done before the stopwatch starts, which keeps it out of the times.
    InstalledFonts::find("", false, false); // loads the machine's list, as an application's windows have done
    Stopwatch total;
    setUpPage(options);
    Application::getInstance().setResourceFolder(resourceFolder().string());
    CEpubInterface::getInstance().setHyphenResourcePath((resourceFolder() / "Hyphen").string());
    // QImage::save doesn't create missing folders.
    if (!options.pngFolder.empty()) std::filesystem::create_directories(options.pngFolder);

    Times times;
    auto chapters = openBook(options.book);
    times.open = total.milliseconds();
    if (chapters.empty()) {
        std::cerr << options.book << " can't be opened\n";
        return 1;
    }
    bool isWhole = showBook(options, chapters, total, times);
    if (options.printsTime) printTimes(times);
    return isWhole ? 0 : 1;
}
