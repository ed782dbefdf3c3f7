/*
 * Runs kernels through the situations in which their lives overlap: drawing on one thread while
 * the style changes on another, closing during a count, and several books open at once. The main
 * thread starts the work, and waitUntil() waits for answers and for kernels to disappear.
 * QPointers watch for that without keeping a kernel alive. Some tests depend on pauses to catch
 * the work half done, so their timing is part of what they check.
 */
#include "app/Services/OpenBooks/Kernel/ZQEpubKernel.h"
#include "tests/app/Reader/Kernel/Books.h"

#include <thread>

#include <QBuffer>
#include <QRandomGenerator>

using engine::test::EpubBuilder;

namespace {

struct KernelLifeTest : Books {
    // All chapters have the same text, so their page counts are equal.
    static std::string book(int chapters, int length) {
        EpubBuilder book;
        for (int i = 0; i < chapters; ++i)
            book.page("page" + std::to_string(i) + ".xhtml", paragraphs(length));
        return book.archive();
    }
};

TEST_F(KernelLifeTest, TheStyleChangesWhilePagesAreDrawn) {
    const auto kernel = open("book.epub", book(8, 60));
    std::atomic<bool> ends = false;
    std::thread drawing([&] {
        for (int i = 0; !ends; ++i)
            EXPECT_TRUE(hasInk(kernel->imageOfPageNumber(i % 2, i % 8, nullptr)));
    });
    int answers = 0;
    for (int characters = 10; characters < 30; ++characters) {
        kernel->setPageStyle(styleWithCharacters(characters));
        kernel->syncPageStyleSettingToKernel();
        // Each round asks anew before the last count needs to have finished. A count that is
        // overtaken may never answer, so at least one answer is expected and not twenty.
        kernel->getTotalPageCountWithCompletion([&](bool, int) { ++answers; });
        QCoreApplication::processEvents();
    }
    EXPECT_TRUE(waitUntil([&] { return !kernel->isComputePages(); }));
    ends = true;
    // The thread uses the kernel and the flag by reference, so it has to end before they go out of
    // scope.
    drawing.join();
    EXPECT_GE(answers, 1);
    // The number in the record belongs to the last style and not to one that was overtaken.
    EXPECT_EQ(kernel->outlines()[0]->pageCount, kernel->pageCountInChapterNumber(0));
}

// A picture that is being decoded can't be interrupted.
TEST_F(KernelLifeTest, ANewStyleWaitsForNoPicture) {
    QImage photograph(5000, 5000, QImage::Format_RGB32);
    // Noise hardly compresses, which makes the picture slow to decode, and the fixed seed makes it
    // the same in each run. The range counts words of four bytes: 100,000,000 bytes are 25,000,000
    // words.
    QRandomGenerator(1).fillRange(reinterpret_cast<quint32*>(photograph.bits()),
                                  photograph.sizeInBytes() / 4);
    QBuffer file;
    photograph.save(&file, "PNG");
    const auto kernel = open("photograph.epub", EpubBuilder()
                                                    .page("page.xhtml", "<p><img src='a.png'/></p>")
                                                    .file("a.png", "image/png", file.data().toStdString())
                                                    .archive());
    // Lays the page out beforehand, so the thread below spends its time on the picture.
    kernel->pageCountInChapterNumber(0);
    std::atomic<bool> draws = false, isDrawn = false;
    std::thread drawing([&] {
        draws = true;
        kernel->imageOfPageNumber(0, 0, nullptr);
        isDrawn = true;
    });
    while (!draws)
        std::this_thread::yield();
    // The flag only tells that the thread has started; the pause gives it time to get into the
    // decoding.
    std::this_thread::sleep_for(std::chrono::milliseconds(30));
    kernel->setPageStyle(styleWithCharacters(12));
    kernel->syncPageStyleSettingToKernel();
    // If the change of style had waited for the drawing, the flag would be set by now.
    EXPECT_FALSE(isDrawn);
    drawing.join();
    EXPECT_TRUE(hasInk(kernel->imageOfPageNumber(0, 0, nullptr)));
}

TEST_F(KernelLifeTest, AReaderClosesWhileItsBookIsCounted) {
    for (int i = 0; i < 10; ++i) {
        auto kernel = open("book.epub", book(20, 200));
        kernel->getTotalPageCountWithCompletion([](bool, int) { FAIL() << "the reader has gone"; });
        kernel->getPageCountWithChapterNum(3, [](bool, int) { FAIL() << "the reader has gone"; });
        // The pause grows from 0 to 45 milliseconds, so the closing meets the count at different
        // stages. No events are handled meanwhile.
        std::this_thread::sleep_for(std::chrono::milliseconds(i * 5));
        kernel->cancel();
        // as the closing reader does: the main thread stands still
        QElapsedTimer time;
        time.start();
        // The work has to end without help from the main thread, which handles no events here. The
        // limit of ten seconds turns a standstill into a failure.
        while (!ZQParserOperation::isAllFinished() && time.elapsed() < 10000)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        EXPECT_TRUE(ZQParserOperation::isAllFinished());
        QPointer<ZQKernel> closed = kernel.get();
        kernel = nullptr;
        // Work that was under way may hold the kernel a little longer, so its end is waited for.
        // An answer still on its way would be delivered during this wait and fail the test.
        EXPECT_TRUE(waitUntil([&] { return !closed; }));
    }
}

TEST_F(KernelLifeTest, AHundredBooksInARow) {
    const QString path = write("book.epub", book(3, 20));
    QList<QPointer<ZQKernel>> opened;
    for (int i = 0; i < 100; ++i) {
        const auto kernel = open(path);
        EXPECT_EQ(kernel->outlines().size(), 3);
        // No one needs the answer, and the count may still be running when the kernel is let go at
        // the end of the round.
        kernel->getTotalPageCountWithCompletion(nullptr);
        EXPECT_FALSE(kernel->imageOfPageNumber(0, i % 3, nullptr).isNull());
        opened << kernel.get();
    }
    EXPECT_TRUE(
        waitUntil([&] { return std::ranges::all_of(opened, [](const auto& kernel) { return !kernel; }); }));
}

TEST_F(KernelLifeTest, ABookComesBackAfterAnother) {
    const auto first = open("first.epub", book(2, 20));
    auto second = open("second.epub", book(5, 20));
    // The first book is drawn after the second was opened, so it must not depend on being the
    // latest.
    EXPECT_TRUE(hasInk(first->imageOfPageNumber(0, 1, nullptr)));
    EXPECT_EQ(second->outlines().size(), 5);
    second->unloadDocument();
    EXPECT_EQ(second->outlines().size(), 0);
    second = nullptr;
    EXPECT_EQ(first->outlines().size(), 2);
    // Unloading the second book may not take anything from the first, which has to draw as before.
    EXPECT_TRUE(hasInk(first->imageOfPageNumber(0, 0, nullptr)));
}

TEST_F(KernelLifeTest, ACountOutlastsALookIntoAnotherBook) {
    const auto read = open("read.epub", book(6, 400));
    const QString other = write("other.epub", book(1, 1));
    int pages = 0;
    read->getTotalPageCountWithCompletion([&](bool, int count) { pages = count; });
    for (int i = 0; i < 3; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(3));
        // Opens, cancels and lets go of the other kernel in one statement. The cancel must reach
        // its own work only, as the count of the first book is still expected to answer.
        open(other)->cancel();
    }
    ASSERT_TRUE(waitUntil([&] { return pages > 0; }));
    // The six files are alike, so a full count is six times one of them; a count cut short would
    // give less.
    EXPECT_EQ(pages, 6 * read->pageCountInChapterNumber(0));
    EXPECT_GT(pages, 6);
}

TEST_F(KernelLifeTest, ATextBecomesAPicture) {
    // No document is loaded, as a text can be drawn without one.
    const auto kernel = make<ZQEpubKernel>();
    const UIEdgeInsets margins(10, 10, 10, 10);
    const QImage short_ = kernel->renderString("One line", false, 300, 0, 1, margins);
    const QImage long_ =
        kernel->renderString(QString::fromStdString(paragraphs(5)), true, 300, 0, 1, margins);
    // The given width is that of the whole picture, margins included, and the height follows the
    // text.
    EXPECT_EQ(short_.width(), 300);
    EXPECT_TRUE(hasInk(short_));
    EXPECT_GT(long_.height(), short_.height());
}

}
