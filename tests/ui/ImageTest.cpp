/*
 * Draws small images in memory, or loads them from temporary files and byte strings, and reads
 * single pixels back to check scaling, tinting, turning and decoding. Most tests of drawing follow
 * one path: make a source image, draw it through drawInRect into a second image, then compare
 * colours there. Sizes are given in points but colours are read by pixel, so the scale passed to
 * draw decides which coordinates are valid.
 */
#include "platform/core/Log.h"
#include "platform/ui/drawing/ImageMap.h"

#include <QDir>
#include <QTemporaryDir>

#include <gtest/gtest.h>

namespace {
// A failed ASSERT leaves only this helper, so the calling test goes on without the file. The file
// is closed when it goes out of scope.
void write(const QString& path, const QByteArray& content) {
    QFile file(path);
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    file.write(content);
}

// Takes pixels, not points. Without a scale argument draw uses two pixels per point, so a 4 × 1
// point image ends at pixel (7, 1).
QColor colorAt(const UIImage& image, int x, int y) { return image.pixels().pixelColor(x, y); }

UIImage twoColors() { // 4 × 1 points: red, then blue
    return UIImage::draw({4, 1}, [](QPainter& painter) {
        painter.fillRect(QRectF(0, 0, 2, 1), Qt::red);
        painter.fillRect(QRectF(2, 0, 2, 1), Qt::blue);
    });
}
}

TEST(ImageMap, EveryNameOfTheApplicationHasAPicture) {
    EXPECT_GT(ImageMap::shared().names().size(), 0);
    // Joined into one string so that a failure prints each fault instead of just a count.
    EXPECT_EQ(ImageMap::shared().faults().join('\n').toStdString(), "");
}

TEST(ImageMap, MakesImagesFromGlyphsAndFiles) {
    QTemporaryDir folder;
    write(folder.filePath("dot.svg"), "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 10 6'>"
                                      "<rect width='10' height='6' fill='#00ff00'/></svg>");
    // A single size makes a square, 40x20 is width by height. The entry loop names itself as its
    // source, which has to end as a fault and not in endless recursion.
    write(folder.filePath("a.images"), "back glyph:chevron_left size=30 color=#FF0000\n"
                                       "avatar glyph:person size=40x20 color=#FFFFFF background=#0000FF\n"
                                       "loop image:loop\n"
                                       "wrong glyph:no_such_glyph\n");
    ImageMap map(folder.path());
    EXPECT_EQ(map.image("dot").size(), QSizeF(10, 6));
    // Pixel (10, 6) exists only if the picture has more than one pixel per point, as 10 × 6 pixels
    // would end at (9, 5).
    EXPECT_EQ(colorAt(map.image("dot"), 10, 6), QColor(0, 255, 0));
    EXPECT_EQ(map.image("back").size(), QSizeF(30, 30));
    EXPECT_EQ(colorAt(map.image("avatar"), 1, 1), QColor(0, 0, 255));
    EXPECT_FALSE(map.image("wrong"));
    EXPECT_FALSE(map.image("unknown"));
    EXPECT_EQ(map.faults().size(), 2); // wrong and loop
}

// JPEG has no transparency, so the clear right half needs a colour. Green tells white (255) from
// both red and black (0). The compression is lossy, hence the limits instead of equality and the
// samples well away from the edge at x = 20.
TEST(UIImage, WhatIsClearIsWhiteInAPhoto) {
    const UIImage dot = UIImage::draw(
        {40, 40}, [](QPainter& painter) { painter.fillRect(QRectF(0, 0, 20, 40), Qt::red); }, 1);
    const UIImage photo = UIImage::imageWithData(dot.jpegData(1));
    EXPECT_GT(colorAt(photo, 32, 20).green(), 250);
    EXPECT_LT(colorAt(photo, 8, 20).green(), 5);
}

TEST(UIImage, AnAnimationBeyondReasonStandsStill) {
    const auto animation = [](const QByteArray& side) { // in pixels, with its low byte first
        // The lengths are explicit because the literals contain zero bytes, at which a plain C
        // string would end. They must be changed along with the bytes.
        const QByteArray dot("\x21\xf9\4\0\x0a\0\0\0,\0\0\0\0\1\0\1\0\0\2\2D\1\0", 23);
        const QByteArray palette("\x80\0\0\0\0\0\xff\xff\xff", 9);
        return "GIF89a" + side + side + palette + dot.repeated(30) + ';';
    };
    EXPECT_EQ(UIImage::imageWithData(animation({"\x28\0", 2})).images().size(), 30);
    // Thirty frames of 2048 × 2048 at four bytes a pixel would take 480 MiB. The image keeps its
    // size but offers no frames.
    const UIImage huge = UIImage::imageWithData(animation({"\0\x08", 2}));
    EXPECT_EQ(huge.images().size(), 0);
    EXPECT_EQ(huge.size(), QSizeF(2048, 2048));
}

TEST(UIImage, LogsANameThatIsMissing) {
    QStringList errors;
    const auto before = Log::setSink([&](const Log::Line& line) { errors.append(line.message); });
    EXPECT_FALSE(UIImage::imageNamed("no_such_image"));
    EXPECT_FALSE(UIImage::imageNamed(""));
    // The sink holds a reference to the local list, so the former one must be back before the test
    // ends. Two failed lookups leave one message: an empty name is not logged.
    Log::setSink(before);
    EXPECT_EQ(errors, QStringList("load image failed. no_such_image"));
}

TEST(UIImage, KeepsItsCapsWhenStretched) {
    // The left and right caps are 1 point each, so only the 2 points between them stretch, to 18
    // of the 20.
    const UIImage stretched = twoColors().resizableImageWithCapInsets({1, 0, 1, 0}, UIImage::Stretch);
    const UIImage drawn = UIImage::draw(
        {20, 1},
        [&](QPainter& painter) {
            stretched.drawInRect(painter, {0, 0, 20, 1});
        },
        1);
    EXPECT_EQ(colorAt(drawn, 0, 0), QColor(Qt::red));
    EXPECT_EQ(colorAt(drawn, 19, 0), QColor(Qt::blue));
}

TEST(UIImage, StretchesWithoutSeams) {
    const auto fill = [](QPainter& painter) { painter.fillRect(QRectF(0, 0, 99, 99), Qt::red); };
    // The caps leave a middle of 3 × 3.6 points, and 28.8 points are 57.6 pixels, so the borders
    // between the parts fall inside pixels. A gap there would mix in the clear background, and the
    // diagonal crosses each border.
    const UIImage bubble =
        UIImage::draw({30, 36}, fill).resizableImageWithCapInsets({6, 28.8, 21, 3.6}, UIImage::Stretch);
    const UIImage drawn = UIImage::draw({50, 50}, [&](QPainter& painter) {
        bubble.drawInRect(painter, {0, 0, 50, 50});
    });
    for (int line = 0; line < 100; ++line)
        EXPECT_EQ(colorAt(drawn, line, line), QColor(Qt::red)) << line;
}

TEST(UIImage, KeepsItsMiddleInASmallWindow) {
    const auto fill = [](QPainter& painter) { painter.fillRect(QRectF(0, 0, 9, 9), Qt::red); };
    // The caps take 6 of the 7 points. Scaled by 0.9 the stretched middle runs from 2.7 to 87.3,
    // so pixel 45 is clear if this one-point strip gets lost.
    const UIImage track =
        UIImage::draw({7, 2}, fill).resizableImageWithCapInsets({3, 0, 3, 0}, UIImage::Stretch);
    const UIImage drawn = UIImage::draw(
        {90, 2},
        [&](QPainter& painter) {
            painter.scale(0.9, 0.9);
            track.drawInRect(painter, {0, 0, 100, 2});
        },
        1);
    EXPECT_EQ(colorAt(drawn, 45, 0), QColor(Qt::red));
}

TEST(UIImage, TemplatesTakeTheTint) {
    const UIImage shape = twoColors().imageWithRenderingMode(UIImage::AlwaysTemplate);
    const UIImage drawn = UIImage::draw({4, 1}, [&](QPainter& painter) {
        shape.drawInRect(painter, {0, 0, 4, 1}, Qt::green);
    });
    EXPECT_EQ(colorAt(drawn, 0, 0), QColor(Qt::green));
    EXPECT_EQ(colorAt(drawn, 7, 1), QColor(Qt::green));
}

TEST(UIImage, StandsUpright) {
    // The 8 × 2 pixels at scale 2 are 4 × 1 points, and the turn swaps the sides. Clockwise, the
    // red left end comes to the top and blue ends in pixel row 7.
    const UIImage lying(twoColors().pixels(), 2, UIImage::Right); // must be turned clockwise
    EXPECT_EQ(lying.size(), QSizeF(1, 4));
    const UIImage drawn = UIImage::draw({1, 4}, [&](QPainter& painter) {
        lying.drawInRect(painter, {0, 0, 1, 4});
    });
    EXPECT_EQ(colorAt(drawn, 0, 0), QColor(Qt::red));
    EXPECT_EQ(colorAt(drawn, 0, 7), QColor(Qt::blue));
}
