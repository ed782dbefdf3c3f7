// What screens do at the same time. The sanitizers tell what goes wrong.

#include "tests/engine/entry/OpenBook.h"

#include "engine/draw/IBookRender.h"
#include "engine/entry/BookCache.h"

#include <atomic>
#include <thread>

namespace engine::test {
namespace {

// Opens six files of 80 paragraphs each before the test body runs. The three jobs keep canvases
// and results in locals, so several threads can run them at once and the engine is what they
// share.
class BusyBook : public OpenBook {
protected:
    void SetUp() override {
        EpubBuilder builder;
        for (int file = 0; file < fileCount; ++file) {
            std::string body;
            for (int i = 0; i < 80; ++i)
                body += "<p>The quick brown fox jumps over the lazy dog, 而狗还在睡觉。</p>";
            builder.page(std::to_string(file) + ".xhtml", body);
        }
        open(builder);
    }

    void countAll() {
        for (int file = 0; file < fileCount; ++file)
            engine.getPageCount(page(0, file), 1);
    }
    // On a canvas of its own; a page may be gone by now.
    void drawAll() {
        QImage canvas(400, 600, QImage::Format_ARGB32_Premultiplied);
        for (int file = 0; file < fileCount; ++file)
            for (int index = 0; index < 3; ++index) {
                BitmapTarget bitmap{400, 600, PixelFormat::Argb32, canvas.bytesPerLine(), 96, canvas.bits()};
                int type = 0;
                engine.drawPage(page(index, file), bitmap, type);
            }
    }
    void tapAll() {
        for (int file = 0; file < fileCount; ++file) {
            CClickResult result;
            engine.clickOnPage(page(0, file), {100, 100}, result);
            std::vector<Rect> rects;
            engine.getSelectedRects(page(1, file), {50, 50}, {300, 400}, rects);
            engine.searchText(page(0, file), {"fox"}, [](const SearchHit&) { return true; });
            engine.calcReadRate(0, 0, file, -1, 0, BookType::Epub, 2);
        }
    }

    static constexpr int fileCount = 6;
};

// Who needs the engine for another book doesn't wait for a long chapter.
TEST_F(OpenBook, ReadingAChapterCanBeCancelled) {
    std::string body;
    // Long enough that the count is still running when a cancel arrives. A count that finished
    // first would not be negative, and the test would fail.
    for (int i = 0; i < 200'000; ++i)
        body += "<b>a</b>";
    openPage(body);
    std::atomic<bool> isDone = false;
    // A plain int will do, since it is read only after join(), which puts the reader's write
    // before the read.
    int count = 0;
    std::thread reader([&] {
        count = engine.getPageCount(page(0), 0);
        isDone = true;
    });
    // Repeated, because one call may come before the reader has begun to count and would then find
    // nothing to stop.
    while (!isDone)
        engine.cancelLayout();
    reader.join();
    EXPECT_LT(count, 0);
    EXPECT_FALSE(Application::getInstance().getBookCache()->hasReaders());
}

TEST_F(BusyBook, ChangesWhileItIsUsed) {
    std::atomic<bool> isDone = false;
    std::vector<std::thread> users;
    const std::function<void()> jobs[] = {[&] { countAll(); }, [&] { drawAll(); }, [&] { tapAll(); }};
    // job refers to an element of jobs, so capturing it by reference still holds once the loop has
    // moved on. jobs must live until the threads are joined.
    for (const auto& job : jobs)
        users.emplace_back([&] {
            while (!isDone)
                job();
        });
    // Rounds 0, 3, 6 and 9 cancel, 1, 4, 7 and 10 set colours, and 2, 5, 8 and 11 set 12, 15, 18
    // and 21 characters per line.
    for (int i = 0; i < 12; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        if (i % 3 == 0)
            engine.cancelLayout();
        else if (i % 3 == 1)
            engine.resetColors(i % 2 ? 0x111111 : 0xFFFFFF, -1);
        else
            setCharsPerLine(10 + i);
    }
    isDone = true;
    for (std::thread& user : users)
        user.join();
    engine.resetColors(-1, -1);

    // The last round left 21 characters per line, so a known width is set before counting.
    setCharsPerLine(18);
    const int count = engine.getPageCount(page(0), 1);
    EXPECT_GT(count, 3);
    EXPECT_EQ(draw(page(count - 1)), EntryDone);
}

TEST_F(BusyBook, ClosesWhileItIsUsed) {
    // Copied before the context goes, since the engine's own list is empty afterwards. Both
    // threads may still ask for these paths during destroyContext() or after it.
    const std::vector<std::string> files = engine.getHtmlFileList();
    std::thread counter([&] {
        for (const std::string& file : files)
            engine.getPageCount({file, BookType::Epub}, 1);
    });
    std::thread drawer([&] {
        for (const std::string& file : files) {
            QImage canvas(400, 600, QImage::Format_ARGB32_Premultiplied);
            BitmapTarget bitmap{400, 600, PixelFormat::Argb32, canvas.bytesPerLine(), 96, canvas.bits()};
            CEBookParams params(file, BookType::Epub);
            params.setPageIndex(0);
            int type = 0;
            engine.drawPage(params, bitmap, type);
        }
    });
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
    engine.destroyContext();
    counter.join();
    drawer.join();
    EXPECT_TRUE(engine.getHtmlFileList().empty());
}

}
}
