/*
 * Checks that pictures are decoded to the wanted size, that their size can be told from the first
 * bytes, and that files which are cut, padded or make huge claims end in a partial or null image.
 * The tests write real files with Qt in memory, change bytes at known places and pass them on as
 * views. Width and height 0 ask for the picture's own size.
 */
#include "engine/canvas/PictureDecoder.h"

#include <gtest/gtest.h>

#include <QBuffer>
#include <QImageWriter>
#include <QtEndian>

namespace engine {

namespace {

// A progressive JPEG holds the whole picture in several passes, each refining the last. The tests
// below rely on its markers: FF C2 before the frame header and FF DA before a pass.
QByteArray progressivePhotograph() {
    QImage image(64, 64, QImage::Format_RGB32);
    image.fill(Qt::darkGreen);
    QBuffer file;
    file.open(QIODevice::WriteOnly);
    QImageWriter writer(&file, "jpeg");
    writer.setProgressiveScanWrite(true);
    EXPECT_TRUE(writer.write(image));
    return file.data();
}

// The view owns nothing, so the array must outlive it and stay unchanged while it is used.
std::string_view viewOf(const QByteArray& file) { return {file.data(), static_cast<size_t>(file.size())}; }

TEST(PictureDecoder, APhotographOfThousandsOfPassesIsNone) {
    const QByteArray usual = progressivePhotograph();
    EXPECT_EQ(decodePicture(viewOf(usual), 0, 0).size(), QSize(64, 64));

    // Finds the last pass, and leaves out the two bytes of the end marker so that copies of the
    // pass can be put before it.
    const qsizetype lastPass = usual.lastIndexOf("\xFF\xDA"), end = usual.size() - 2;
    const QByteArray endless =
        usual.first(end) + usual.sliced(lastPass, end - lastPass).repeated(5000) + usual.last(2);
    // The frame header is unchanged, so the size is still told; only decoding, which would have to
    // work through 5000 more passes, is refused.
    EXPECT_EQ(pictureSizeOf(viewOf(endless)), QSize(64, 64));
    EXPECT_TRUE(decodePicture(viewOf(endless), 0, 0).isNull());
    // The first picture has its own end marker, so the passes behind it must not be counted as its
    // own.
    const QByteArray withFilm = usual + endless;
    EXPECT_EQ(decodePicture(viewOf(withFilm), 0, 0).size(), QSize(64, 64)) << "as phones write them";
}

TEST(PictureDecoder, KnowsASizeByTheStartOfAFile) {
    QImage image(300, 20, QImage::Format_RGB32);
    image.fill(Qt::red);
    for (const char* format : {"png", "jpeg", "bmp"}) {
        QBuffer file;
        file.open(QIODevice::WriteOnly);
        EXPECT_TRUE(image.save(&file, format));
        EXPECT_EQ(pictureSizeOf(viewOf(file.data())), image.size()) << format;
    }
    const QByteArray photograph = progressivePhotograph();
    // The longest segment a JPEG allows: its length 0xFFFF counts its own two bytes, which leaves
    // 0xFFFD for the content. It pushes the frame header more than 64 KiB into the file.
    const QByteArray note = QByteArray("\xFF\xE1\xFF\xFF") + QByteArray(0xFFFD, ' ');
    const QByteArray noted = photograph.first(2) + note + photograph.sliced(2);
    // The frame header holds the size within its first nine bytes, so 20 bytes from its marker are
    // enough. The first 1000 bytes end inside the note and tell no size.
    EXPECT_EQ(pictureSizeOf(viewOf(noted.first(noted.indexOf("\xFF\xC2") + 20))), QSize(64, 64));
    EXPECT_TRUE(pictureSizeOf(viewOf(noted.first(1000))).isEmpty());
}

TEST(PictureDecoder, APhotographStandsAsItWasTaken) {
    QImage image(60, 40, QImage::Format_RGB32);
    image.fill(Qt::white);
    // Blackens the left third. After a quarter turn clockwise the left side is on top, so a dark
    // upper right and a light lower left tell this turn from the opposite one.
    for (int y = 0; y < image.height(); ++y)
        for (int x = 0; x < 20; ++x)
            image.setPixel(x, y, qRgb(0, 0, 0));
    QBuffer file;
    file.open(QIODevice::WriteOnly);
    EXPECT_TRUE(image.save(&file, "jpeg"));
    const QByteArray plain = file.data();
    for (const char* note : {"ffe1002245786966000049492a0008000000010012010300010000000600000000000000",
                             "ffe100224578696600004d4d002a00000008000101120003000000010006000000000000"}) {
        // The note goes right behind the two-byte start marker. With either one, 60 x 40 must be
        // reported and shown as 40 x 60.
        const QByteArray photograph = plain.first(2) + QByteArray::fromHex(note) + plain.sliced(2);
        EXPECT_EQ(pictureSizeOf(viewOf(photograph)), QSize(40, 60));
        // The second size is half the turned one, so scaling must use the sides as they are after
        // the turn.
        for (const QSize size : {QSize(), QSize(20, 30)}) {
            const QImage shown = decodePicture(viewOf(photograph), size.width(), size.height());
            EXPECT_EQ(shown.size(), size.isValid() ? size : QSize(40, 60));
            EXPECT_LT(qRed(shown.pixel(shown.width() - 3, 3)), 50) << "its left is above";
            EXPECT_GT(qRed(shown.pixel(3, shown.height() - 3)), 200);
        }
    }
}

// Only its start is read for that.
TEST(PictureDecoder, APictureThatClaimsAHugeSizeIsNone) {
    const auto bitmapOf = [](qint32 width, qint32 height) {
        QImage image(1, 1, QImage::Format_RGB32);
        image.fill(Qt::red);
        QBuffer file;
        file.open(QIODevice::WriteOnly);
        EXPECT_TRUE(image.save(&file, "bmp"));
        QByteArray data = file.data();
        // A BMP header keeps the width at byte 18 and the height at byte 22, four bytes each with
        // the lowest first. The file still holds a single pixel.
        qToLittleEndian(width, data.data() + 18);
        qToLittleEndian(height, data.data() + 22);
        return data;
    };
    // 144 million pixels are still accepted and 400 million aren't, even if only 10 x 10 are
    // wanted.
    EXPECT_EQ(pictureSizeOf(viewOf(bitmapOf(12000, 12000))), QSize(12000, 12000));
    EXPECT_TRUE(pictureSizeOf(viewOf(bitmapOf(20000, 20000))).isEmpty());
    EXPECT_TRUE(decodePicture(viewOf(bitmapOf(20000, 20000)), 10, 10).isNull());

    QByteArray photograph = progressivePhotograph();
    const qsizetype frame = photograph.indexOf("\xFF\xC2");
    // Behind the marker come two bytes of length and one of precision, so the height is at 5 and
    // the width at 7. A progressive picture needs its passes together, so 64 million pixels are
    // refused here though a bitmap may claim more.
    qToBigEndian(quint16(8000), photograph.data() + frame + 5);
    qToBigEndian(quint16(8000), photograph.data() + frame + 7);
    EXPECT_TRUE(decodePicture(viewOf(photograph), 10, 10).isNull()) << "all of it would lie in memory";
}

TEST(PictureDecoder, TakesAnyNumberForAColourAndAnyBeginningForAFile) {
    constexpr int width = 40, height = 30;
    QImage image(width, height, QImage::Format_Indexed8);
    image.setColorTable(QList<QRgb>(20, qRgb(255, 0, 0)));
    image.fill(1);
    QBuffer file;
    file.open(QIODevice::WriteOnly);
    EXPECT_TRUE(image.save(&file, "bmp"));
    // Rows of 40 bytes need no padding to a multiple of four, so the last 40 * 30 bytes are
    // exactly the pixels. They become number 238 in a table of 20 colours, which must come out
    // transparent instead of being read past the table's end.
    const QByteArray bitmap = file.data().chopped(width * height) + QByteArray(width * height, '\xEE');
    for (const QSize size : {QSize(width, height), QSize(20, 15)}) {
        const QImage decoded = decodePicture(viewOf(bitmap), size.width(), size.height());
        EXPECT_EQ(decoded.size(), size);
        EXPECT_EQ(decoded.pixelColor(5, 5).alpha(), 0);
    }
    // Begins like a known container but ends before its header does.
    EXPECT_TRUE(decodePicture("RIFF?", 0, 0).isNull());
}

TEST(PictureDecoder, ShowsWhatThereIsOfADamagedPicture) {
    for (const QImage::Format format :
         {QImage::Format_RGB32, QImage::Format_ARGB32, QImage::Format_Grayscale8}) {
        QImage image(300, 200, format);
        for (int y = 0; y < image.height(); ++y)
            for (int x = 0; x < image.width(); ++x)
                image.setPixelColor(x, y, QColor::fromHsv(x * y % 360, 200, 200));
        QBuffer file;
        file.open(QIODevice::WriteOnly);
        EXPECT_TRUE(image.save(&file, "png"));
        // Half the file still holds the upper rows, since PNG stores them from the top down.
        const QByteArray cut = file.data().first(file.size() / 2);
        for (const QSize size : {image.size(), QSize(150, 100)}) {
            const QImage shown = decodePicture(viewOf(cut), size.width(), size.height());
            ASSERT_EQ(shown.size(), size);
            EXPECT_NE(shown.pixelColor(9, 9), QColor(Qt::white));
            // The missing rows are transparent where the format has alpha, otherwise white, and
            // this must hold for the scaled picture as well.
            const QColor rest = image.hasAlphaChannel() ? Qt::transparent : Qt::white;
            EXPECT_EQ(shown.pixelColor(9, size.height() - 2), rest);
        }
    }
}

TEST(PictureDecoder, ReadsWebP) {
    const QByteArray file = QByteArray::fromHex("5249464650000000574542505650382044000000d003009d012a3c003c00"
                                                "3e6d369849242322a1220800800d896900760000233ee3ac005788530000"
                                                "fef418b7fff01baf8b6997fffde33ffee33ffee33ff9100000000000");
    const QImage picture = decodePicture(viewOf(file), 0, 0);
    EXPECT_EQ(picture.size(), QSize(60, 60));
    EXPECT_GT(qRed(picture.pixel(30, 30)), 180);
}

}

}
