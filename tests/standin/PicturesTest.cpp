#include "standin/pictures/Pictures.h"
#include "standin/Topic.h"
#include "tests/core/BuildFolder.h"
#include "tests/standin/Fetch.h"
#include "tests/standin/Seller.h"

#include <QCoreApplication>
#include <QPainter>

namespace standin {
namespace {
struct Pictures : Seller {
    // The variant goes in before the ending: "a.jpg" with "_c" is fetched as "a_c.jpg". A body
    // that is no picture gives a null image of size 0 x 0, so the checks of size fail on it.
    QImage picture(QString address, const QString& variant = {}) {
        return QImage::fromData(fetch(seller, address.replace(".jpg", variant + ".jpg")).body);
    }
};

// The copies keep the shape of the upload: 1200 x 600 shrinks to 750 x 375 and to 360 x 180.
TEST_F(Pictures, AnUploadIsServedWithItsSmallerCopies) {
    QImage image(1200, 600, QImage::Format_RGB32);
    image.fill(Qt::darkGreen);
    const QJsonValue stored =
        data("uploadImageToCdn", {{"code", "bar"}, {"a.jpg", jpegOf(image)}}, People::lin)
            .value("content")[0];
    EXPECT_EQ(stored["fieldName"].toString(), "a.jpg");
    EXPECT_EQ(stored["width"].toInt(), 1200);
    const QString path = stored["path"].toString();
    // The full size must come back byte for byte, not encoded anew.
    EXPECT_EQ(fetch(seller, path).body, jpegOf(image));
    EXPECT_EQ(picture(path, "_e").size(), QSize(750, 375));
    EXPECT_EQ(picture(path, "_c").size(), QSize(360, 180));
}

TEST_F(Pictures, OneFileThatIsNoPictureSpoilsTheWholeUpload) {
    const QByteArray good = jpegOf(picture(pictureAddress(1, {20, 20})));
    EXPECT_EQ(status("uploadImageToCdn", {{"a", good}, {"b", QByteArray("words")}}, People::lin),
              Status::BadParameter);
    EXPECT_EQ(status("uploadImageToCdn", {}, People::lin), Status::BadParameter);
    EXPECT_EQ(status("uploadImageToCdn", {{"a", good}}), Status::TokenInvalid);
    // Still 0 after three refusals, so the good picture was not stored before the bad one was
    // noticed.
    EXPECT_EQ(world.number("SELECT count(*) FROM uploads"), 0);
}

// Writes "scenes.png" in build/pictures: look at it after a change.
TEST_F(Pictures, EverySceneIsDrawnInEachRoundOfPalettes) {
    // Numbers run through the scenes twice, so each scene comes up once in either half.
    const int count = 2 * int(topicJson("pictures/scenes.json").toObject().size());
    // Six cells in a row, with the number of rows rounded up: 14 pictures need (14 + 5) / 6 = 3
    // rows, 630 pixels high.
    QImage sheet(6 * 310, (count + 5) / 6 * 210, QImage::Format_RGB32);
    sheet.fill(Qt::white);
    QPainter painter(&sheet);
    for (int number = 0; number < count; ++number) {
        const QImage image = picture(pictureAddress(number), "_c");
        EXPECT_EQ(image.size(), QSize(360, 240));
        // Number 7 lands in column 1 of row 1, at 310, 210. A cell's picture is 300 x 200, the
        // same shape as 360 x 240, which leaves a gap of 10.
        painter.drawImage(QRect(number % 6 * 310, number / 6 * 210, 300, 200), image);
    }
    sheet.save(pictureFile("scenes"));
    // The size is part of the address, so it has to be limited: this one would take over 32 GB at
    // four bytes a pixel.
    EXPECT_EQ(fetch(seller, "/drawn/90000x90000/tea.jpg").status, 404);
}
}
}
