/*
 * Opens EPUB books and checks what the kernel makes of them: files and contents, page counts,
 * drawn pages, taps, selections, searches and files taken out. Most tests use the same novel,
 * whose contents are in another order than its files, so that an index into one list can't pass
 * for an index into the other. Counting comes first wherever a test reads page numbers from the
 * outlines, because the count fills them in. The last test covers what can't be opened.
 */
#include "app/Services/OpenBooks/Kernel/ZQEpubKernel.h"
#include "engine/entry/CEpubInterface.h"
#include "tests/app/Reader/Kernel/Books.h"

#include <QFileInfo>

using engine::test::EpubBuilder;

namespace {

std::string entry(const std::string& title, const std::string& target) {
    return "<navPoint><navLabel><text>" + title + "</text></navLabel><content src=\"" + target +
           "\"/></navPoint>";
}

struct EpubKernelTest : Books {
    // Three chapters, of which the second begins in the middle of a file.
    static std::string novel(int length = 30) {
        // The outlines are cover, one, two and three at 0 to 3, while the contents run One, Three,
        // Middle. File two is the longest, with its paragraphs on both sides of the heading.
        return EpubBuilder()
            .page("cover.xhtml", "<p>Cover</p>")
            .page("one.xhtml", "<p>Look <a href='two.xhtml#middle'>there</a>.</p>" + paragraphs(length))
            .page("two.xhtml", paragraphs(length) + "<h1 id='middle'>Middle</h1>" + paragraphs(length))
            .page("paytip.html", "<p>Buy on</p>")
            .page("three.xhtml", paragraphs(length))
            // not in the order of the files
            .navigation(entry("One", "one.xhtml") + entry("Three", "three.xhtml") +
                        entry("Middle", "two.xhtml#middle"))
            .archive();
    }
};

TEST_F(EpubKernelTest, NamesFilesByTheContentsAndLeavesThePayTipOut) {
    const auto kernel = open<ZQEpubKernel>("novel.epub", novel());
    QStringList files;
    for (const auto& file : kernel->outlines())
        files << QStringLiteral("%1 %2 %3").arg(file->outlineIndex).arg(file->chapterIndex).arg(file->text);
    // Three is the file at 3 but the entry at 1, and Middle the reverse case, file 2 and entry 2.
    // The cover has no entry, so its name is empty and its chapter index 0. The pay tip takes no
    // index, or Three would be 4.
    EXPECT_EQ(files.join(','), "0 0 ,1 0 One,2 2 Middle,3 1 Three");
    EXPECT_EQ(kernel->chapters()[1]->outlineIndex, 3);
    EXPECT_TRUE(kernel->chapters()[2]->isExist);

    // With files 0 and 3 left, the one whose index is 3 stands at position 1. The lookup goes by
    // the file's own index and not by its place in the list.
    kernel->setOutlines({kernel->outlines()[0], kernel->outlines()[3]});
    EXPECT_EQ(kernel->positionInOutlines(3), 1);
    EXPECT_EQ(kernel->positionInOutlines(1), ZQKernel::NotFound);
}

// Of as many as a book may have, in a moment.
TEST_F(EpubKernelTest, EntriesThatLeadToNoPageAreLeftOut) {
    std::string contents;
    for (int i = 0; i < 20'000; ++i)
        contents += entry("Style", "style.css") + entry(std::to_string(i), "one.xhtml");
    // A heading whose own target is no page, with a child that leads to one.
    const std::string heading = "<navPoint><navLabel><text>Part</text></navLabel><content src='style.css'/>" +
                                entry("Two", "two.xhtml") + "</navPoint>";
    const auto kernel = open<ZQEpubKernel>("long.epub", EpubBuilder()
                                                            .page("one.xhtml", "<p>One</p>")
                                                            .page("two.xhtml", "<p>Two</p>")
                                                            .file("style.css", "text/css", "p {}")
                                                            .navigation(contents + heading)
                                                            .archive());
    const auto chapters = kernel->chapters();
    // Of the pairs only the 20,000 numbered entries stay; "Part" and "Two" make it 20,002. The
    // check is an ASSERT because the indexes below would otherwise run past the list.
    ASSERT_EQ(chapters.size(), 20'002);
    EXPECT_EQ(chapters[19'999]->text, "19999");
    EXPECT_EQ(chapters[20'000]->text, "Part");
    // The heading is kept because it takes over the page of its first child.
    EXPECT_TRUE(chapters[20'000]->documentPath.endsWith("two.xhtml"));
}

TEST_F(EpubKernelTest, CountsPagesAndFindsWhereChaptersBegin) {
    const auto kernel = open<ZQEpubKernel>("novel.epub", novel());
    const Counted counted = count(*kernel);
    EXPECT_TRUE(counted.finished);
    EXPECT_FALSE(kernel->isComputePages());
    EXPECT_EQ(kernel->totalPageNumber(), counted.pages);

    const auto files = kernel->outlines();
    EXPECT_GT(files[2]->pageCount, files[1]->pageCount);
    // A start is the number of pages before the file, so the start and length of the last file add
    // up to the total.
    EXPECT_EQ(files[3]->startPageCount + files[3]->pageCount, counted.pages);
    EXPECT_GT(files[1]->weightedTextCount, 1000);
    const auto chapters = kernel->chapters();
    EXPECT_EQ(chapters[0]->startPageCount, files[1]->startPageCount);
    EXPECT_EQ(chapters[1]->startPageCount, files[3]->startPageCount);
    const auto middle = chapters[2];
    EXPECT_GT(middle->pageIndex, 0);
    // An entry inside a file starts at the file's first page plus the page that holds its anchor:
    // if the file starts at 10 and the anchor is on its page 3, the entry starts at 13.
    EXPECT_EQ(middle->startPageCount, files[2]->startPageCount + middle->pageIndex);
    EXPECT_EQ(kernel->getPageIndexByAnchor("middle", files[2]), middle->pageIndex);

    int start = -1, end = -1;
    ASSERT_TRUE(kernel->getPageStartIndex(start, end, 1, files[2]));
    // The first element of page 1 leads back to page 1, so the two lookups agree at the border
    // between pages.
    EXPECT_EQ(kernel->getPageIndexByElementIndex(start, files[2]), 1);
    // An element past the end of the text gives the first page. The layout cache underneath has
    // its own answer for this, -1.
    EXPECT_EQ(kernel->getPageIndexByElementIndex(1 << 30, files[2]), 0);
}

TEST_F(EpubKernelTest, ASecondOpeningTakesThePagesFromTheDisk) {
    const QString path = write("long.epub", novel(200));
    // The first kernel is a temporary and is let go at the end of this line, so the next one can't
    // be the same object.
    const int pages = count(*open(path)).pages;

    const auto kernel = open<ZQEpubKernel>(path);
    EXPECT_EQ(count(*kernel).pages, pages);
    const auto last = kernel->outlines().last();
    // Drawing needs a real layout even when the counts came from the disk. Only the last file is
    // drawn, which leaves the one checked below untouched.
    EXPECT_TRUE(hasInk(kernel->imageOfPageNumber(last->pageCount - 1,
                                                 kernel->positionInOutlines(last->outlineIndex), nullptr)));
    EXPECT_GT(last->weightedTextCount, 1000);
    engine::PageInfo layout;
    const engine::CEBookParams second(kernel->outlines()[1]->documentPath.toStdString(),
                                      engine::BookType::Epub);
    // The engine is shared by the whole process and would know a layout of this file if the second
    // count had made one.
    EXPECT_FALSE(engine::CEpubInterface::getInstance().getLayoutInfo(second, layout)) << "laid out again";
}

TEST_F(EpubKernelTest, AChangeOfStyleLeavesNoOldPages) {
    const auto kernel = open<ZQEpubKernel>("novel.epub", novel());
    const int pages = count(*kernel).pages;
    kernel->setPageStyle(styleWithCharacters(10));
    // The style is set first and then handed on; the checks below rely on both steps.
    kernel->syncPageStyleSettingToKernel();
    const auto two = kernel->outlines()[2];
    // The record still has the count from the old style, while the kernel answers with the new
    // layout. Ten characters in a line instead of twenty need more pages.
    EXPECT_GT(kernel->pageCountInChapterNumber(2), two->pageCount);
    EXPECT_GT(kernel->getPageIndexByAnchor("middle", two), kernel->chapters()[2]->pageIndex);
    EXPECT_GT(count(*kernel).pages, pages);
}

TEST_F(EpubKernelTest, DrawsOverAColourOrAPictureOfAnySize) {
    const auto kernel = open<ZQEpubKernel>("novel.epub", novel());
    kernel->pageStyle()->backgroundColor = QColor(10, 20, 30);
    // The colour was changed inside the style that is already in use, so the kernel has to be told
    // to take it up.
    kernel->resetBackgroundColor();
    // Starts at -1 to show that the call really writes it; a page with text alone gives 0.
    int flags = -1;
    const QImage plain = kernel->imageOfPageNumber(0, 1, &flags);
    EXPECT_EQ(plain.size(), QSize(400, 600));
    // The point (2, 2) lies in the margin of 20, where no letter can cover it.
    EXPECT_EQ(plain.pixelColor(2, 2), QColor(10, 20, 30));
    EXPECT_TRUE(hasInk(plain));
    EXPECT_EQ(flags, 0);

    QImage texture(8, 8, QImage::Format_ARGB32);
    texture.fill(Qt::darkGreen);
    const QImage textured = kernel->imageOfPageNumber(0, 1, nullptr, texture);
    // The picture is 8 by 8 and the page 400 by 600, so colour in the far corner means that it was
    // spread over the whole page.
    EXPECT_EQ(textured.pixelColor(399, 599), QColor(Qt::darkGreen));
    EXPECT_TRUE(hasInk(textured));
    // Four files have the indexes 0 to 3, so 4 gives a null image.
    EXPECT_TRUE(kernel->imageOfPageNumber(0, 4, nullptr).isNull());
}

TEST_F(EpubKernelTest, FollowsTapsAndSelectsText) {
    const auto kernel = open<ZQEpubKernel>("novel.epub", novel());
    const auto first = page(*kernel, 1, 0);
    const QPointF link = placeOf("there", *kernel, *first);
    const auto hit = kernel->clickOnPage(*first, link);
    ASSERT_TRUE(hit);
    EXPECT_EQ(hit->AType, engine::LinkType::File);
    EXPECT_EQ(hit->tagId, "middle");
    // The target is in another file, and its page there is already worked out when the tap is
    // answered. Being above 0, it can't be just the start of that file.
    EXPECT_GT(hit->anchorPageIndex, 0);
    // Plain text answers with nothing, so a screen can tell a link from a tap meant for the page.
    EXPECT_FALSE(kernel->clickOnPage(*first, placeOf("Paragraph 1", *kernel, *first)));

    const QPointF from = placeOf("Look", *kernel, *first);
    // The two ends may come in either order, as a finger may drag backwards.
    EXPECT_EQ(kernel->selectContentOnPage(*first, link, from),
              kernel->selectContentOnPage(*first, from, link));
    // The points are the middles of "Look" and "there", so the selection begins and ends inside
    // the words. These four characters lie between the two whichever letter is hit.
    EXPECT_TRUE(kernel->selectContentOnPage(*first, from, link).contains("k th"));
    EXPECT_EQ(kernel->selectedRectsOnPage(*first, link).size(), 1);
    EXPECT_GE(kernel->indexByPoint(link, *first), 0);
    EXPECT_TRUE(kernel->getContentByPage(*first).contains("Paragraph 2 tells"));
    const ZQParagraph paragraph =
        kernel->getParagraphWithOutline(first->outline, first->startElementIndex, true, true);
    // The paragraph holds plain text, a link and a full stop, and comes back as one text.
    EXPECT_EQ(paragraph.text.trimmed(), "Look there.");
}

TEST_F(EpubKernelTest, SearchesAChapterUntilToldToStop) {
    const auto kernel = open<ZQEpubKernel>("novel.epub", novel());
    int hits = 0;
    kernel->searchTextWithOutline(
        kernel->outlines()[1], "STORY", [&](NSRange context, NSRange hit, const QString& text, bool& stop) {
            // Positions count from the start of the chapter, but the text begins at the context.
            // With a context at 100 and a hit at 120, the word is at 20 in the text.
            EXPECT_EQ(text.mid(hit.location - context.location, hit.length), "story");
            stop = ++hits == 3;
        });
    // The chapter has the word thirty times, so three shows that the search ended when told. It
    // also ignores case, as the word was asked for in capitals.
    EXPECT_EQ(hits, 3);
}

TEST_F(EpubKernelTest, GivesTheBookAndItsFilesOut) {
    const std::string png = picture(40, 20);
    const auto kernel = open<ZQEpubKernel>(
        "facts.epub", EpubBuilder()
                          .metadata("<dc:title>The Title</dc:title><meta name='cover' content='picture'/>")
                          .file("cover.png", "image/png", png, "id='picture'")
                          .file("drawing.png", "image/png",
                                "<svg xmlns='http://www.w3.org/2000/svg' width='7' height='10'/>")
                          .page("one.xhtml", "<p><img src='cover.png'/></p>")
                          .archive());
    EXPECT_EQ(kernel->getBookName(), "The Title");
    const QImage cover = kernel->getBookCoverWithSize(QSizeF(100, 100));
    EXPECT_EQ(cover.size(), QSize(100, 100));
    EXPECT_EQ(cover.pixelColor(50, 50), QColor(Qt::red));
    // A picture of 40 by 20 becomes 100 by 50 in a box of 100 by 100, which leaves clear bands of
    // 25 above and below. Row 10 is in the upper band, row 50 in the picture.
    EXPECT_EQ(cover.pixelColor(50, 10).alpha(), 0);

    const QString inside = kernel->outlines()[0]->documentPath.replace("one.xhtml", "cover.png");
    EXPECT_EQ(kernel->imageWithFilePath(inside).size(), QSize(40, 20));
    EXPECT_TRUE(kernel->imageWithFilePath(inside + "x").isNull());
    // The name says PNG but the content is a drawing in SVG, and no image comes back. The path is
    // copied first because replace() changes its string in place.
    EXPECT_TRUE(kernel->imageWithFilePath(QString(inside).replace("cover", "drawing")).isNull());
    const QString copy = QString::fromStdString(folder.path()) + "/copy.png";
    EXPECT_TRUE(kernel->saveFile(inside, copy));
    EXPECT_EQ(QFileInfo(copy).size(), qint64(png.size()));
    // The copy is a file by now, so no folder can be made beneath it.
    EXPECT_FALSE(kernel->saveFile(inside, copy + "/no/such/folder"));
}

TEST_F(EpubKernelTest, OpensWhatItCanAndSaysWhatItCant) {
    // The factory still gives a kernel for a file that exists and has a known ending. That the
    // content is no book shows in the load, the empty outlines and the null image.
    const auto broken = open<ZQEpubKernel>("broken.epub", "not an archive");
    EXPECT_FALSE(broken->loadDocumentWithFilePath(broken->documentPath()));
    EXPECT_EQ(broken->outlines().size(), 0);
    EXPECT_TRUE(broken->imageOfPageNumber(0, 0, nullptr).isNull());

    // The ending counts in capitals too, and a single page makes a book of its own.
    const auto single = open<ZQEpubKernel>("page.HTML", "<html><body>" + paragraphs(50) + "</body></html>");
    EXPECT_GT(count(*single).pages, 1);
    EXPECT_TRUE(single->loadDocumentWithFilePath(single->documentPath()));

    // These three give no kernel at all: an ending that isn't known, an empty path and a file that
    // doesn't exist.
    EXPECT_FALSE(ZQKernel::kernelByLoadingDocumentPath(write("page.htm", "<p/>")));
    EXPECT_FALSE(ZQKernel::kernelByLoadingDocumentPath(""));
    EXPECT_FALSE(ZQKernel::kernelByLoadingDocumentPath("/no/such.epub"));
}

}
