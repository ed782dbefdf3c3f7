/*
 * Checks the small parts around the kernel one at a time, without opening a book: records that are
 * stored and read back, fitting of pictures, colours, Base64, unpacked resources and names of
 * fonts. The tests are plain ones without a fixture, so those that write use a temporary folder or
 * tidy up after themselves. Many of them pin down the answer for empty, damaged or missing input,
 * which callers have to tell from a real result.
 */
#include "app/Services/OpenBooks/Kernel/Base64.h"
#include "app/Services/OpenBooks/Kernel/FontNameWithFile.h"
#include "app/Services/OpenBooks/Kernel/ImageScaling.h"
#include "app/Services/OpenBooks/Kernel/UIColorExt.h"
#include "app/Services/OpenBooks/Kernel/ZQBookLayoutCache.h"
#include "app/Services/OpenBooks/Kernel/ZQKernel.h"
#include "app/Services/OpenBooks/Kernel/ZQKernelResourcesHandler.h"
#include "engine/forms/CFormElement.h"
#include "platform/core/Files.h"
#include "platform/core/Sandbox.h"
#include "tests/app/support/Logged.h"
#include "tests/engine/support/ZipWriter.h"

#include <QDir>
#include <QTemporaryDir>

#include <gtest/gtest.h>

TEST(KernelRecordsTest, OutlinesComeBackFromTheirArchive) {
    ZQOutline outline;
    outline.text = "后面";
    // Larger than 32 bits can hold, so a narrower number in the archive would show.
    outline.startByte = 1LL << 40;
    outline.isFree = true;
    outline.resourceSize = 1.5;
    outline.weightedTextCount = 7;
    outline.imageInfos.resize(2);
    const auto copy = ZQOutline::outlineWithArchive(outline.archive());
    EXPECT_EQ(copy->archive(), outline.archive());
    // The weight and the pictures aren't archived. They come back as -1 and empty, though both
    // were set above.
    EXPECT_EQ(copy->weightedTextCount, -1);
    EXPECT_TRUE(copy->imageInfos.isEmpty());
    // An empty archive still gives an object, marked as not existing, so the result can be used
    // without a check for null.
    EXPECT_FALSE(ZQOutline::outlineWithArchive({})->isExist);

    EXPECT_EQ(copy->big5Text(), "後面");
    copy->text = "国";
    // Worked out from the text at each call, so a changed name isn't answered with the old one.
    EXPECT_EQ(copy->big5Text(), "國");
    copy->text = "";
    EXPECT_TRUE(copy->big5Text().isNull());
}

TEST(KernelRecordsTest, PageStylesAreKnownByTheirDescription) {
    const auto style = ZQPageStyle::pageStyleUsingBlock(nullptr);
    // The numbers belong together: 750 less 40 on both sides is 670, and 1334 less 80 above and
    // below is 1174. A style without a font ends in "(null)".
    EXPECT_EQ(style->description(), "{750, 1334}-{670, 1174}-20-{80, 40, 80, 40}-0.000000-(null)");
    style->fontFilePath = "/fonts/song.ttf";
    // Only the name of the font's file goes in, without its folder.
    EXPECT_TRUE(style->description().endsWith("-song.ttf"));
}

TEST(KernelRecordsTest, LayoutsAreKeptOnDisk) {
    ZQBookLayoutCache cache;
    // The first page covers elements 0 to 25 except 10 to 19, which belong to the second page,
    // from 10 to 30. Pages may overlap like this, so a lookup has to heed the gaps.
    cache.htmlLayoutCaches << ZQHtmlLayoutCache{"one.xhtml",  0, 0, 12, {{0, 25, {{10, 19}}}, {10, 30}},
                                                {{"note", 1}}}
                           << ZQHtmlLayoutCache{"two.xhtml"};
    const QTemporaryDir folder;
    const ZQPageStyle style;
    // A name that is longer than file systems take.
    const QString book = folder.filePath(QString("长").repeated(80) + ".epub");
    Files::writeAtomically(folder.filePath("book.epub"), "book");
    QFile::rename(folder.filePath("book.epub"), book);
    const QString path = ZQBookLayoutCache::cachedPathForBook(book, style);
    ASSERT_TRUE(cache.save(path));

    const auto read = ZQBookLayoutCache::load(path);
    ASSERT_TRUE(read);
    EXPECT_EQ(read->htmlLayoutCaches[0].weightedTextCount, 12);
    EXPECT_EQ(read->getPageCount(0), 2);
    EXPECT_EQ(read->getPageCount(7), 0);
    int start = 0, end = 0;
    EXPECT_TRUE(read->getPageStartIndex(start, end, 1, 0));
    EXPECT_EQ(end, 30);
    EXPECT_FALSE(read->getPageStartIndex(start, end, 2, 0));
    EXPECT_EQ(read->getPageIndexByElementIndex(0, 0), 0);
    // Element 10 lies between 0 and 25, but in the gap of the first page, so the second one is the
    // answer.
    EXPECT_EQ(read->getPageIndexByElementIndex(10, 0), 1);
    EXPECT_EQ(read->getPageIndexByElementIndex(30, 0), 1);
    // The last element, 30, still belongs to the page; 31 is past the end and gives -1.
    EXPECT_EQ(read->getPageIndexByElementIndex(31, 0), -1);
    EXPECT_EQ(read->getPageIndexByAnchor("note", 0), 1);
    EXPECT_EQ(read->getPageIndexByAnchor("note", 1), -1);

    Files::writeAtomically(book, "another book");
    // The name is unchanged but the content isn't, so the path differs and layouts of the old book
    // aren't taken for the new one.
    EXPECT_NE(ZQBookLayoutCache::cachedPathForBook(book, style), path);
    Files::writeAtomically(path, Files::read(path)->left(40));
    // With only the first 40 bytes left, nothing is returned, not even the part that could be
    // read.
    EXPECT_FALSE(ZQBookLayoutCache::load(path)) << "damaged";
    EXPECT_FALSE(ZQBookLayoutCache::load(path + "x"));
}

TEST(KernelRecordsTest, PicturesFitBoxes) {
    const auto fit = [](QSizeF size) { return ZQImageInfo{"", size}.imageSizeFitSize(QSizeF(300, 300)); };
    // The tighter side decides: 300 / 2000 is 0.15, which makes 150 by 300.
    EXPECT_EQ(fit({1000, 2000}), QSizeF(150, 300));
    EXPECT_EQ(fit({2000, 1000}), QSizeF(300, 150));
    EXPECT_EQ(fit({1000, 1000}), QSizeF(300, 300));

    const QImage wide = imageWithColor(Qt::red, QSizeF(100, 50));
    const QImage scaled = scaleTo(wide, QSizeF(200, 200));
    // The picture of 100 by 50 grows to 200 by 100 and is centred, so it begins at row 50. Row 49
    // is still clear and 51 is red; the edge itself isn't checked.
    EXPECT_EQ(scaled.pixelColor(100, 49).alpha(), 0);
    EXPECT_EQ(scaled.pixelColor(100, 51), QColor(Qt::red));
    EXPECT_TRUE(imageWithColor(Qt::red, QSizeF(0, 0)).isNull());
}

TEST(KernelRecordsTest, ColoursAreNumbers) {
    // The parts must be rounded: 246 / 255 as a float may come back slightly below 246, and
    // cutting it off would give 245.
    EXPECT_EQ(UIColor::hexRGBValue(QColor::fromRgbF(246 / 255.f, 245 / 255.f, 241 / 255.f)), 0xf6f5f1u);
    const quint32 grey = UIColor::hexRGBValue(QColor::fromRgbF(0.5f, 0.5f, 0.5f));
    // Half of 255 may become 127 or 128, so the three parts are compared with each other and not
    // with a number.
    EXPECT_EQ(grey >> 16, grey & 0xff);
    EXPECT_EQ(grey >> 16, grey >> 8 & 0xff);
    // The text has alpha first, and 80 in hexadecimal is 128. The number below has alpha last.
    EXPECT_EQ(UIColor::colorWithARGBString("80FF0000"), QColor(255, 0, 0, 128));
    EXPECT_EQ(UIColor::hexRGBAValue(QColor(1, 2, 3, 4)), 0x01020304u);
}

TEST(KernelRecordsTest, BytesBecomeTextAndBack) {
    // One, two and three bytes cover both lengths of padding and the case without any.
    for (const QByteArray bytes : {"a", "ab", "abc", "\xff\x00\x7f"})
        EXPECT_EQ(Base64::decode(Base64::encode(bytes)), bytes);
    // Five characters are a group of four and one left over, which is too little for a byte.
    EXPECT_FALSE(Base64::decode("abcde"));
    EXPECT_FALSE(Base64::decode("YWJé"));
    // Padding alone is valid and gives empty bytes, which isn't the same as a failure.
    EXPECT_EQ(Base64::decode("===="), QByteArray(""));
    // A line break isn't skipped: it keeps its place and counts as an A, which stands for zero.
    EXPECT_EQ(Base64::decode("YW\nj"), Base64::decode("YWAj"));
}

TEST(KernelRecordsTest, ResourcesAppearWhole) {
    // The first install is meant to fail and to log this, so the message is announced beforehand.
    expectError("is not unpacked");
    const QTemporaryDir folder;
    const QString archive = folder.filePath("res.zip"), installed = Sandbox::library() + "/kernel-test";
    engine::test::ZipWriter zip;
    zip.add("kernel-test/fonts/A-Regu.cff", "font");
    // Taken before the second entry is added, so this archive has only the font, while the one
    // written next has both.
    const std::string whole = zip.finish();
    Files::writeAtomically(archive, QByteArray::fromStdString(zip.add("../evil", "x").finish()));
    EXPECT_FALSE(ZQKernelResourcesHandler::install(archive, "kernel-test"));
    // One entry that leads out of the folder spoils the whole archive, and the good font before it
    // isn't left behind either.
    EXPECT_FALSE(QDir(installed).exists());
    EXPECT_FALSE(QFileInfo::exists(Sandbox::library() + "/evil"));

    Files::writeAtomically(archive, QByteArray::fromStdString(whole));
    EXPECT_TRUE(ZQKernelResourcesHandler::install(archive, "kernel-test"));
    EXPECT_EQ(Files::read(installed + "/fonts/A-Regu.cff"), "font");
    // The library folder isn't the temporary one, so the test has to clear it itself.
    EXPECT_TRUE(QDir(installed).removeRecursively());
}

TEST(KernelRecordsTest, ControlsInBooksHaveTheirIcons) {
    // Has to come first, because the icons are among the resources that it puts in place.
    ZQKernelResourcesHandler::handleKernelResources();
    for (const std::string& icon :
         {engine::CCheckBoxInputElement().getIconPath(), engine::CRadioInputElement().getIconPath(),
          engine::CButtonInputElement().getIconPath()})
        EXPECT_FALSE(QImage(QString::fromStdString(icon)).isNull()) << icon;
}

TEST(KernelRecordsTest, FontsTellTheirNames) {
    EXPECT_TRUE(fontNameWithFile("/no/such/font.ttf").isNull());
    // Needs this font installed at this path on the system.
    EXPECT_EQ(fontNameWithFile("/usr/share/fonts/truetype/noto/NotoSans-Regular.ttf"), "NotoSans-Regular");
}
