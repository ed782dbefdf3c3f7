/*
 * Covers travel here from an imported book to the image view that asked for one, and into the
 * cache folder on the way. Tests import a book, request its cover, and wait until the view's
 * corner pixel takes the colour used to make the book. Where the view is expected to stay as it
 * is, there's no colour to wait for, so a marker request has to complete first. The last test goes
 * straight to the image cache with a file address.
 */
#include "app/Services/Library/Covers/ImportedBookCover.h"
#include "app/Services/Library/Covers/ZQImportBookCoverFetchManager.h"
#include "app/Services/Library/Import/BookImport.h"
#include "app/ZQFramework/Category/UIImage/Factory.h"
#include "platform/core/Sandbox.h"
#include "tests/app/Shelf/Shelf.h"
#include "tests/app/support/Logged.h"
#include "tests/engine/support/EpubBuilder.h"

#include <QDir>

namespace {
struct Covers : Shelf {
    const Ref<UIImageView> view = make<UIImageView>();
    const UIImage placeholder = imageWithColor(Qt::gray);

    // A view without an image gives an invalid QColor, which equals none of the colours the tests
    // wait for.
    QColor shown() const { return view->image() ? view->image().pixels().pixelColor(0, 0) : QColor(); }
    bool comesToShow(const QColor& color) const {
        return waitUntil([&] { return shown() == color; });
    }
    static void waitForCovers() {
        // A marker behind the requests made before it. It proves that they are through only as
        // long as fetches end in the order in which they were asked for.
        const auto last = ZQImportBookCoverFetchManager::fetchPDFCoverImage("none.pdf", {1, 1});
        EXPECT_TRUE(waitUntil([&] { return last.isCompleted(); }));
    }
};
}

TEST_F(Covers, AViewShowsTheBookThatItWasAskedForLast) {
    imported("red.pdf", pdf("1 0 0"));
    imported("blue #1 100%.pdf", pdf("0 0 1"));
    setImageWithPDFBookName(view.get(), "red.pdf", {7, 10}, placeholder);
    setImageWithPDFBookName(view.get(), "blue #1 100%.pdf", {7, 10}, placeholder);
    EXPECT_EQ(view->image(), placeholder);
    ASSERT_TRUE(comesToShow(Qt::blue));
    // 7 x 10 points give 14 x 20 pixels, so covers are drawn at two pixels to the point.
    EXPECT_EQ(view->image().pixels().size(), QSize(14, 20));

    // Red in this new size has yet to be made, while blue is at hand at once. Red's answer
    // therefore comes last and must not replace blue.
    setImageWithPDFBookName(view.get(), "red.pdf", {70, 100}, placeholder);
    setImageWithPDFBookName(view.get(), "blue #1 100%.pdf", {7, 10}, placeholder); // from memory
    waitForCovers();
    settle();
    EXPECT_EQ(shown(), Qt::blue);
}

TEST_F(Covers, GoWithTheirBook) {
    imported("a.pdf", pdf("1 0 0"));
    setImageWithPDFBookName(view.get(), "a.pdf", {3.5, 5}, placeholder);
    setImageWithPDFBookName(view.get(), "a.pdf", {7, 10}, placeholder);
    ASSERT_TRUE(comesToShow(Qt::red));
    // Each size gets its own file, with the size in the name.
    EXPECT_EQ(QDir(ZQSandbox::pdfCoverCachePath()).entryList(QDir::Files),
              (QStringList{"a.pdf-{3.5, 5}.png", "a.pdf-{7, 10}.png"}));

    ZQShelfInterface::deleteEBookFileAndDatabaseRecordWithProductId("a.pdf");
    EXPECT_TRUE(QDir(ZQSandbox::pdfCoverCachePath()).isEmpty());
    // Same name, other content: an image left over from the first book would show red.
    imported("a.pdf", pdf("0 0 1"));
    setImageWithPDFBookName(view.get(), "a.pdf", {7, 10}, placeholder);
    EXPECT_TRUE(comesToShow(Qt::blue));
}

TEST_F(Covers, ABookThatCantBeReadKeepsThePlaceholder) {
    imported("broken.pdf");
    setImageWithPDFBookName(view.get(), "broken.pdf", {7, 10}, placeholder);
    waitForCovers();
    EXPECT_EQ(view->image(), placeholder);
}

TEST_F(Covers, AnEpubShowsItsOwnOrTheDefault) {
    engine::test::EpubBuilder book;
    book.page("a.xhtml", "<p>a</p>");
    imported("plain.epub", QByteArray::fromStdString(book.archive()));
    imported("green.epub",
             QByteArray::fromStdString(book.file("cover.png", "image/png",
                                                 imageWithColor(Qt::green, {7, 10}).pngData().toStdString(),
                                                 R"(properties="cover-image")")
                                           .archive()));
    // Anybody may have made the book, and a drawing could take hours.
    imported("drawn.epub", QByteArray::fromStdString(
                               book.file("cover.png", "image/png",
                                         "<svg xmlns='http://www.w3.org/2000/svg' width='7' height='10'/>",
                                         R"(properties="cover-image")")
                                   .archive()));
    const QString folder = ZQSandbox::importedEpubBooksDirectory();
    for (const std::string name : {"/plain.epub", "/green.epub", "/drawn.epub"}) {
        const QString epub = folder + QString::fromStdString(name);
        // All three books get a cover file, so its presence doesn't tell whether the cover is the
        // book's own. The drawing declared as PNG counts as none.
        EXPECT_TRUE(waitUntil([&] { return QFile::exists(ZQSandboxHelper::coverPathOfEpub(epub)); }));
        EXPECT_EQ(ZQSandboxHelper::epubHasOwnCover(epub), name == "/green.epub") << name;
    }

    setImageWithEpubBookName(view.get(), "green.epub", {7, 10}, placeholder);
    EXPECT_TRUE(comesToShow(Qt::green));
    setImageWithEpubBookName(view.get(), "plain.epub", {7, 10}, placeholder);
    EXPECT_TRUE(comesToShow(UIImage::imageNamed("iPhone_BS_EpubDefault").pixels().pixelColor(0, 0)));
}

TEST_F(Covers, NoAddressReachesAFileOutsideTheSandbox) {
    const QString file = written(outside.filePath("a.png"), placeholder.pngData());
    // The file exists, so the error can't come from a wrong name at the end of the climb.
    const auto task = ImageCache::shared().load("file://" + Sandbox::home() + "/../../../../../.." + file);
    ASSERT_TRUE(waitUntil([&] { return task.isCompleted(); }));
    EXPECT_TRUE(task.error());
}
