/*
 * Opens text and comic books through their kernels and checks the chapters, page counts and
 * pictures that come out. The text test runs once for each encoding listed at its instantiation
 * and hands the kernel nothing but encoded bytes under a file name. The comic test packs an EPUB
 * and compares how pictures, outline entries and chapters are numbered. Both lean on the helpers
 * of Books to write, open and count.
 */
#include "app/Services/OpenBooks/Kernel/ZQCartoonKernel.h"
#include "app/Services/OpenBooks/Kernel/ZQTxtKernel.h"
#include "tests/app/Reader/Kernel/Books.h"

#include <QStringConverter>

using engine::test::EpubBuilder;

namespace {

struct TxtKernelTest : Books, testing::WithParamInterface<const char*> {};

TEST_P(TxtKernelTest, ReadsChaptersInAnyEncoding) {
    QString text;
    for (const char* title : {"第一章 开始", "第二章 重复", "第二章 重复", "第三章 结束"})
        text += QString(title) + "\n" + QString("很久以前,有一座山,山上有一座庙。\n").repeated(60);
    // GBK has no byte order mark, so for it the flag adds nothing and the kernel has to tell the
    // encoding from the text itself.
    const QByteArray bytes = QStringEncoder(GetParam(), QStringConverter::Flag::WriteBom).encode(text);
    const auto kernel = open<ZQTxtKernel>("tale.txt", bytes.toStdString());

    QStringList titles;
    for (const auto& chapter : kernel->chapters())
        titles << chapter->text;
    // The second of two equal titles gets (1) added, the first stays as it is.
    EXPECT_EQ(titles.join(','), "第一章 开始,第二章 重复,第二章 重复(1),第三章 结束");
    EXPECT_GT(count(*kernel).pages, 4);
    EXPECT_TRUE(hasInk(kernel->imageOfPageNumber(0, 1, nullptr)));
    EXPECT_TRUE(kernel->getContentByPage(*page(*kernel, 1, 0)).contains("山上有一座庙"));
    EXPECT_EQ(kernel->getBookName(), "tale");

    // from the disk
    const auto again = open(kernel->documentPath());
    EXPECT_EQ(count(*again).pages, kernel->totalPageNumber());
}

INSTANTIATE_TEST_SUITE_P(, TxtKernelTest, testing::Values("UTF-8", "GBK", "UTF-16LE", "UTF-16BE"));

struct CartoonKernelTest : Books {
    // One entry points into the middle of one.xhtml, at its second picture, so chapters and files
    // don't match one to one.
    static std::string comic() {
        return EpubBuilder()
            .metadata("<meta name='zq-catagory' content='comic'/>")
            .file("1.png", "image/png", picture(300, 500))
            .file("2.png", "image/png", picture(600, 400))
            .page("one.xhtml", "<div><img src='1.png'/></div><div id='next'><img src='2.png'/></div>")
            .page("two.xhtml", "<div><img src='2.png'/></div>")
            .navigation(
                "<navPoint><navLabel><text>One</text></navLabel><content src='one.xhtml'/></navPoint>"
                "<navPoint><navLabel><text>Next</text></navLabel><content src='one.xhtml#next'/></navPoint>"
                "<navPoint><navLabel><text>Two</text></navLabel><content src='two.xhtml'/></navPoint>")
            .archive();
    }
};

TEST_F(CartoonKernelTest, TakesPicturesForPages) {
    const auto kernel = make<ZQCartoonKernel>();
    ASSERT_TRUE(kernel->loadDocumentWithFilePath(write("comic.epub", comic())));
    EXPECT_TRUE(kernel->isCartoon());
    // Each use of a picture is a page: two in one.xhtml and one in two.xhtml, although 2.png
    // serves twice.
    EXPECT_EQ(count(*kernel).pages, 3);

    const auto one = kernel->outlines()[0];
    ASSERT_EQ(one->imageInfos.size(), 2);
    EXPECT_EQ(one->imageInfos[1].imageSize, QSizeF(600, 400));
    EXPECT_EQ(one->imageInfos[1].pageIndex, 1);
    EXPECT_EQ(kernel->imageWithFilePath(one->imageInfos[0].imagePath).size(), QSize(300, 500));
    EXPECT_EQ(kernel->chapters()[1]->startPageCount, 1);
    EXPECT_EQ(kernel->chapters()[2]->startPageCount, 2);

    int pages = 0;
    // An unfinished count is noted as -1, which ends the wait below too but fails the comparison
    // with 2.
    kernel->getPageCountWithChapterNum(0, [&](bool finished, int count) { pages = finished ? count : -1; });
    EXPECT_TRUE(waitUntil([&] { return pages; }));
    EXPECT_EQ(pages, 2);
}

}
