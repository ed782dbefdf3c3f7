/*
 * Keeps a reading position for each user and book, and the marks and notes made in it. Marks carry
 * the version of the upload that brought them, and a reader tells which version it has.
 * getBookCloudSyncReadInfo answers with what is above that version, and
 * updateBookCloudSyncReadInfo turns away a reader that is behind, which then has to fetch before
 * it can send. The position has no version: a new one replaces the old.
 */
#include "standin/Topic.h"

namespace standin {
// Times are in seconds here, as the readers count them.
STANDIN_TABLE(cloudProgress,
              "userId INTEGER, bookId INTEGER, chaptersIndex INTEGER, characterIndex INTEGER, "
              "clientOperateTime INTEGER, startTime INTEGER, endTime INTEGER, shareAbove REAL, "
              "PRIMARY KEY (userId, bookId)")
// `list` is "markInfo" or "noteInfo"; `record` is the JSON as it was sent. Deleted ones stay, with status 3.
STANDIN_TABLE(cloudMarks, "userId INTEGER, bookId INTEGER, list TEXT, chapter INTEGER, first INTEGER, "
                          "last INTEGER, status INTEGER, record TEXT, version INTEGER, "
                          "PRIMARY KEY (userId, bookId, list, chapter, first, last)")

namespace {
constexpr int hasNewerMarks = 30003;
// The names serve both as keys in the JSON and as values of the column `list`, so renaming one
// would lose touch with the stored rows.
const QStringList markLists{"markInfo", "noteInfo"};

// Deleted marks count here as well, so a deletion raises the version like any other change.
qint64 versionOfMarks(Call& call) {
    return call.world.number("SELECT max(version) FROM cloudMarks WHERE userId = ? AND bookId = ?",
                             {call.member(), call.number("productId")});
}

// The place is the identity of a mark: one sent again for the same list, chapter, first and last
// replaces the stored row, and a deletion is such a replacement with status 3. `last` becomes 0
// where no characterEndIndex is sent.
void storeMark(Call& call, const QString& list, const QJsonObject& mark, qint64 version) {
    const QJsonValue first = mark[list == "markInfo" ? "characterIndex" : "characterStartIndex"];
    // toInteger makes 0 of a missing number, so without this check a mark with no place would be
    // stored at 0 and could replace a real one there.
    if (!first.isDouble() || !mark["chaptersIndex"].isDouble()) refuse(Status::BadParameter, "缺少位置");
    call.world.replace("cloudMarks", {{"userId", call.member()},
                                      {"bookId", call.number("productId")},
                                      {"list", list},
                                      {"chapter", mark["chaptersIndex"].toInteger()},
                                      {"first", first.toInteger()},
                                      {"last", mark["characterEndIndex"].toInteger()},
                                      {"status", mark["status"].toInteger()},
                                      {"record", mark},
                                      {"version", version}});
}

QJsonObject cloudMarkJson(const Row& row) {
    return joined(row.parsed("record").toObject(), {{"modifyTime", row["version"]}});
}
}

STANDIN_ACTION(getBookCloudSyncReadProgressInfo) {
    const Row progress =
        world.row("SELECT chaptersIndex, characterIndex, shareAbove, clientOperateTime, startTime, endTime "
                  "FROM cloudProgress WHERE userId = ? AND bookId = ?",
                  {call.member(), call.number("productId")});
    if (!progress) return {};
    return {{"bookReadingProgress", progress.json()}};
}

STANDIN_ACTION(updateBookCloudSyncReadProgressInfo) {
    // One position is taken, the first in the list. An empty list gives an empty object, which is
    // refused at chaptersIndex.
    const QJsonObject progress = call.json("progressInfo")[0].toObject();
    QVariantMap columns{{"userId", call.member()}, {"bookId", call.number("productId")}};
    for (const char* name :
         {"chaptersIndex", "characterIndex", "clientOperateTime", "startTime", "endTime"}) {
        if (!progress[name].isDouble()) refuse(Status::BadParameter, QString("缺少") + name);
        columns[name] = progress[name].toInteger();
    }
    columns["shareAbove"] = progress["shareAbove"].toDouble(); // which early readers don't send
    world.replace("cloudProgress", columns);
    return {};
}

STANDIN_ACTION(getBookCloudSyncReadInfo) {
    QJsonObject data{{"productId", call.text("productId")}, {"versionTime", versionOfMarks(call)}};
    for (const QString& list : markLists) {
        // Status isn't filtered, so that other phones hear of deletions too. For a reader at
        // version 100, marks of 90 and 100 stay out and one of 105 is sent.
        const Rows changed = world.rows(
            "SELECT * FROM cloudMarks WHERE userId = ? AND bookId = ? AND list = ? AND version > ?",
            {call.member(), call.number("productId"), list, call.number("versionTime")});
        data[list] = call.list(changed, cloudMarkJson);
    }
    return data;
}

// Only a reader that knows the latest version may write. Each upload makes a later one, also within a second.
STANDIN_ACTION(updateBookCloudSyncReadInfo) {
    const qint64 latest = versionOfMarks(call);
    if (call.number("versionTime") < latest) refuse(hasNewerMarks, "云端有更新的数据");
    // With the latest version at 1000 and the clock at 1000 seconds this gives 1001. An equal
    // version would be missed by readers that already have 1000, as they are sent only what is
    // greater.
    const qint64 version = std::max(world.now() / 1000, latest + 1);
    for (const QString& list : markLists)
        for (const QJsonValue& mark : call.json(list).toArray())
            storeMark(call, list, mark.toObject(), version);
    // It is read from the table again because an upload without marks stores nothing, and then the
    // old version still holds.
    return {{"versionTime", versionOfMarks(call)}};
}
}
