/*
 * Checks the size at which encoded pictures are read: shrunk to a box or to a limit of area, never
 * enlarged, turned as a photograph's note says, and refused when they claim too much. The pictures
 * are made in memory. Plain ones are saved by QImage, the unusual ones are put together or patched
 * byte by byte.
 */
#include "platform/core/PictureReader.h"

#include <gtest/gtest.h>

#include <QBuffer>
#include <QtEndian>

namespace {
// All of one colour, so that large ones are small files.
QByteArray pictureOf(QSize size, const char* format) {
    QImage image(size, QImage::Format_RGB32);
    image.fill(Qt::red);
    QBuffer file;
    file.open(QIODevice::WriteOnly);
    EXPECT_TRUE(image.save(&file, format));
    return file.data();
}

// A small frame on a large ground.
QByteArray movingPictureOf(int side) {
    // Gives the lowest bytes of a number, smallest first, as RIFF wants them: number(300, 3) is 2C
    // 01 00.
    const auto number = [](quint64 value, int bytes) {
        value = qToLittleEndian(value);
        return QByteArray(reinterpret_cast<const char*>(&value), bytes);
    };
    // Name, length in four bytes, content. No padding is added, so the content must have an even
    // length, as the 4 + 3 + 3 = 10 bytes of VP8X have.
    const auto chunk = [&](const char* name, const QByteArray& content) {
        return name + number(quint64(content.size()), 4) + content;
    };
    constexpr int fileHead = 12, moves = 2;
    // WebP stores sides less one: a ground of 100 is written as 99, and the frame of 2 x 2 as 1
    // and 1.
    const QByteArray ground = number(quint64(side) - 1, 3), place(6, '\0'), lastPoint = number(1, 3);
    const QByteArray frame = place + lastPoint + lastPoint + number(100, 4);
    // A frame holds bare image chunks, so the small picture loses its own 12 bytes of RIFF, length
    // and WEBP.
    return chunk("RIFF", "WEBP" + chunk("VP8X", number(moves, 4) + ground + ground) +
                             chunk("ANIM", QByteArray(6, '\0')) +
                             chunk("ANMF", frame + pictureOf({2, 2}, "webp").sliced(fileHead)));
}

TEST(PictureReader, ReadsLargePicturesNoLargerThanAPhoneShowsThem) {
    for (const char* format : {"png", "jpeg"}) {
        const QByteArray large = pictureOf({6000, 3000}, format);
        const QSize size = PictureReader::imageIn(large).size();
        // Without a box the area counts: 18 million pixels shrink to 8 million at most, about 4000
        // x 2000.
        EXPECT_LE(size.width() * size.height(), 8'000'000) << format;
        EXPECT_NEAR(size.width(), 2 * size.height(), 2) << format;
        // The tighter side decides: 300 / 6000 is less than 900 / 3000, so the height becomes 150.
        EXPECT_EQ(PictureReader::imageIn(large, {300, 900}).size(), QSize(300, 150)) << format;
        EXPECT_EQ(PictureReader::imageIn(pictureOf({60, 30}, format), {300, 900}).size(), QSize(60, 30));
    }
}

TEST(PictureReader, ShowsAPhotographAsItWasTaken) {
    const QByteArray plain = pictureOf({600, 300}, "jpeg");
    const QByteArray note = QByteArray::fromHex("ffe1002245786966000049492a00080000000100"
                                                "12010300010000000600000000000000"); // turn it to the right
    QByteArray photograph = plain.first(2) + note + plain.sliced(2);
    EXPECT_EQ(PictureReader::imageIn(photograph).size(), QSize(300, 600));
    // The box applies to the turned picture: 300 x 600 is bound by the height, 200 / 600, which
    // leaves a width of 100.
    EXPECT_EQ(PictureReader::imageIn(photograph, {300, 200}).size(), QSize(100, 200));
    QBuffer file(&photograph);
    EXPECT_EQ(PictureReader(&file).size(), QSize(300, 600));
}

TEST(PictureReader, KeepsTheWordsOnALongStripReadable) {
    // The strip has 17 million pixels and still keeps its width, so the limit of area gives way
    // here. At 2400 the width is halved.
    EXPECT_EQ(PictureReader::imageIn(pictureOf({1080, 16000}, "png")).width(), 1080);
    EXPECT_EQ(PictureReader::imageIn(pictureOf({2400, 16000}, "png")).width(), 1200);
}

TEST(PictureReader, TakesNoPictureThatClaimsAHugeSize) {
    QByteArray bitmap = pictureOf({1, 1}, "bmp");
    // A bitmap's header has its width at byte 18 and its height at 22. Only the claim grows, the
    // file stays tiny.
    for (const int field : {18, 22})
        qToLittleEndian(qint32(20000), bitmap.data() + field);
    EXPECT_TRUE(PictureReader::imageIn(bitmap, {10, 10}).isNull());
    EXPECT_EQ(PictureReader::imageIn(movingPictureOf(100)).width(), 100);
    // The frame is still 2 x 2. The ground of 25 million pixels gets it refused, even for a small
    // box.
    EXPECT_TRUE(PictureReader::imageIn(movingPictureOf(5000), {10, 10}).isNull()) << "lies there thrice";
}

TEST(PictureReader, ShowsAPictureInAnIconNoLargerThanTheIcon) {
    const QByteArray picture = pictureOf({500, 500}, "png");
    QByteArray icon("\0\0\1\0\1\0\x10\x10\0\0\1\0\x20\0", 14); // one picture of 16 x 16
    icon.resize(22);
    // The entry ends with the picture's length and its offset, which is 14 + 4 + 4 = 22, right
    // behind the header.
    qToLittleEndian(quint32(picture.size()), icon.data() + 14);
    qToLittleEndian(quint32(icon.size()), icon.data() + 18);
    EXPECT_EQ(PictureReader::imageIn(icon + picture).size(), QSize(16, 16));
}
}
