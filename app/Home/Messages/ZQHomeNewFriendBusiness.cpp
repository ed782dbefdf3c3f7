/*
 * Lists the people behind the stored "book_friend" messages and keeps their relationship up to
 * date. friendIn digs the person out of a message's content, and friendRecordOf joins it with the
 * message's own columns for the row. Every change of a relationship ends in
 * updateLocalNewFriendDataWithModel, which rewrites or removes the message. It touches the
 * database alone, so the rows change at the next loadNewFriendsData.
 */
#include "app/Home/Messages/ZQHomeNewFriendBusiness.h"

#include "app/Services/Messages/DBBookFriendModel.h"
#include "app/Services/Messages/Notifications.h"
#include "app/Services/Messages/Store/HomeMsgStore.h"
#include "app/Services/Messages/Store/MessageFormat.h"
#include "app/ZQ50API/Friends/BookFriends.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/records/Database.h"

namespace {
// Stands in for a relationship to ask for removal; it isn't written to a message.
const QString noFriendAnyMore = "-1";

HomeMsgStore::HomeRows friendMessages() { return HomeMsgStore::latestCustomMsgWithType("book_friend"); }

// The content is the friend's object itself, or wraps it. Empty when it can't be read.
QVariantMap friendIn(const ZQHomeMsgDBModel& message) {
    const QVariantMap content = MessageFormat::objectOf(message.content);
    // The key marks the friend's own object, so it has to be looked for before any wrapper.
    if (content.contains("relationShip")) return content;
    const QVariantMap wrapper = MessageFormat::objectOf(content["DB_Value"]);
    // The friend inside DB_Value goes first; the one directly in the content is used when that has
    // none.
    return MessageFormat::objectOf(wrapper.value("bookFriend", content["bookFriend"]));
}

Ref<DBBookFriendModel> friendRecordOf(const ZQHomeMsgDBModel& message, const QVariantMap& person) {
    const auto record = make<DBBookFriendModel>();
    record->nickName = message.title;
    record->custImg = message.picUrl;
    record->imAccount = message.column_msgId;
    // A key the content lacks becomes an empty string.
    for (const char* key :
         {"pubCustId", "createDateLong", "introduct", "gender", "relationShip", "channelOwner"})
        record->setProperty(key, person.value(key, "").toString());
    return record;
}
}

void ZQHomeNewFriendBusiness::loadNewFriendsData() {
    CellViewModels rows;
    for (const Ref<ZQHomeMsgDBModel>& message : friendMessages())
        if (const QVariantMap person = friendIn(*message); !person.isEmpty())
            rows << ZQ50TableViewCellViewModel::modelWithNib("ZQHomeNewBookFriendCell",
                                                             friendRecordOf(*message, person));
    setModel(QVariant::fromValue(rows));
}

// One who comes while the question is under way is not judged by its answer.
AsyncTask<> ZQHomeNewFriendBusiness::updateLocalNewFriendsData() {
    // Timestamps tell the messages apart here: those present before the request are noted, and
    // later ones are skipped when the answer comes.
    QSet<qint64> asked;
    for (const Ref<ZQHomeMsgDBModel>& message : friendMessages())
        asked << message->timestamp;
    const auto request = ask(ZQ50API::fetchUserBookFriendsList("new", "", "10000"), "friends");
    return request.then(this, [asked](const Ref<ZQBookFriendListRequest>& answer) {
        QHash<QString, QString> relationships;
        for (const Ref<ZQBookFriendModel>& person : answer->bookFriendsArray)
            relationships[person->imAccount] = person->property("relationShip").toString();
        // Read afresh, since messages may have come or gone during the wait.
        for (const Ref<ZQHomeMsgDBModel>& message : friendMessages()) {
            if (!asked.contains(message->timestamp)) continue;
            // Someone missing from the answer counts as no friend any more, and the message is
            // deleted. This runs on an answer alone, so a failed request removes nobody.
            const QString relationship = relationships.value(message->column_msgId, noFriendAnyMore);
            updateLocalNewFriendDataWithModel(*message, relationship);
            if (relationship == noFriendAnyMore) NotificationCenter::shared().post(DeleteHomeMsgNotification);
        }
    });
}

void ZQHomeNewFriendBusiness::updateBookFriendTableWithColumnMsgId(const QString& imAccount,
                                                                   const QString& relationship) {
    // Goes through all messages, as one person may have several.
    for (const Ref<ZQHomeMsgDBModel>& message : friendMessages())
        if (message->column_msgId == imAccount) updateLocalNewFriendDataWithModel(*message, relationship);
}

void ZQHomeNewFriendBusiness::updateLocalNewFriendDataWithModel(ZQHomeMsgDBModel& message,
                                                                const QString& relationship) {
    if (relationship == noFriendAnyMore) {
        removeRecord(message);
    } else if (QVariantMap person = friendIn(message); !person.isEmpty()) {
        person["relationShip"] = relationship;
        // Stores the friend's object itself, even if it was wrapped before; friendIn then finds
        // relationShip at the top level the next time.
        message.content = MessageFormat::convertContentToJSON(person);
        updateRecord(message);
    }
}

void ZQHomeNewFriendBusiness::deleteMessagesOf(const QString& imAccount) {
    updateBookFriendTableWithColumnMsgId(imAccount, noFriendAnyMore);
}

#include "moc_ZQHomeNewFriendBusiness.cpp"
