/*
 * Exercises the records the app stores: logged clicks, reading sittings, notifications and picked
 * pictures. The first three go through the database helpers and are read back, queried or counted
 * afterwards, so a write that went wrong shows as a wrong return value or count. The picture
 * record depends on a file in the caches folder instead, and is taken through its archive and
 * back.
 */
#include "app/ZQFramework/Store/Records/SaveImageModel.h"
#include "app/ZQFramework/Store/Records/ZQClick.h"
#include "app/ZQFramework/Store/Records/ZQNotification.h"
#include "app/ZQFramework/Store/Records/ZQReadDurationModel.h"
#include "platform/core/Sandbox.h"
#include "tests/app/support/Logged.h"

#include <gtest/gtest.h>

#include <QJsonDocument>

using namespace ZQDatabaseManager;

TEST(StoredRecords, ClicksAreKeptAsJson) {
    // Of these three calls two leave a record, and the one with the dictionary comes first in the
    // list.
    addZQClickWithClickDict({{"action", "shelf"}, {"txtCount", 2}});
    addZQClickWithClickContent("");
    ZQBSCloudDataClick::searchPageHasSeached();
    const auto clicks = getAllZQClick();
    ASSERT_EQ(clicks.size(), 2);
    // Compared as a parsed map, so the order of keys in the stored text does not matter.
    const auto content = QJsonDocument::fromJson(clicks[0]->ZQClickContent.toUtf8()).toVariant().toMap();
    EXPECT_EQ(content, (QVariantMap{{"action", "shelf"}, {"txtCount", 2}}));
}

TEST(StoredRecords, SittingsAreKeptOnce) {
    const auto sitting = make<ZQReadDurationModel>();
    sitting->timestamp = 1457161440123;
    EXPECT_TRUE(insertModelWithObject(*sitting));
    EXPECT_FALSE(insertModelWithObject(*sitting));
    // The bound equals the timestamp of the stored row, so the row goes with it and the count
    // falls to 0.
    EXPECT_TRUE(
        getUsingDBHelper().removeWhere<ZQReadDurationModel>(Where("timestamp <= ?", sitting->timestamp)));
    EXPECT_EQ(getUsingDBHelper().rowCount<ZQReadDurationModel>(), 0);
}

TEST(StoredRecords, NotificationsAreReadOnce) {
    const auto told = make<ZQPersonNotification>(
        QVariantMap{{"id", 12}, {"title", "t"}, {"status", 0}, {"parameter", "a~1,b~2,c"}, {"info", "more"}});
    EXPECT_TRUE(insertNotificationToTable(*told));
    EXPECT_TRUE(isNotificationExist("12"));
    EXPECT_FALSE(isNotificationRead("12"));
    EXPECT_TRUE(modifyNotificationState("12", true));
    EXPECT_TRUE(isNotificationRead("12"));
    // No notification 13 was inserted, so there is nothing to change and the call says so.
    EXPECT_FALSE(modifyNotificationState("13", true));
    // The text is split at commas and then at "~"; "c" has no "~" and is left out.
    EXPECT_EQ(told->parameters(), (QVariantMap{{"a", "1"}, {"b", "2"}}));
    EXPECT_EQ(timesLogged(""), 1);
}

TEST(StoredRecords, PickedPicturesHaveAThumbnail) {
    QImage photo(600, 300, QImage::Format_RGB32);
    photo.fill(Qt::red);
    const auto picked = make<SaveImageModel>();
    EXPECT_FALSE(picked->thumbnail());
    picked->setLocalFileUrl("photo.jpg");
    EXPECT_FALSE(picked->thumbnail()); // not there yet
    photo.save(Sandbox::caches() + "/photo.jpg");
    // Scaled to a width of 110 with its proportions kept: 300 * 110 / 600 = 55.
    EXPECT_EQ(picked->thumbnail().size(), QSizeF(110, 55));
    picked->uploadStatus = SaveImageModel::Uploading;
    const auto again = SaveImageModel::unarchive(picked->archive());
    EXPECT_EQ(again->localFileUrl(), "photo.jpg");
    // An upload under way does not outlast the archive, while the file's name does, so the
    // thumbnail can be made again.
    EXPECT_EQ(again->uploadStatus, SaveImageModel::NotUploaded);
    EXPECT_TRUE(again->thumbnail());
}
