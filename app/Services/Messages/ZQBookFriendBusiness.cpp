/*
 * Synchronises the table of book friends with the server and changes the relation to single
 * readers. fetchBookFriends chooses between a full load, which gathers the pages in memory first,
 * and a request for changes since the last one, then publishes the table. The following side sends
 * an action, and after success works out the new relation locally instead of asking for it.
 */
#include "app/Services/Messages/ZQBookFriendBusiness.h"

#include "app/Common/UserInfo.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Network/RawAnswer.h"

#include <unicode/translit.h>

namespace {
const QString noRelation = QString::number(RelationShip::None);
}

AsyncTask<> ZQBookFriendBusiness::fetchBookFriends(const QString& pageSize) {
    const QString since = DBBookFriendModel::syncedUntil();
    // An empty mark means that no full load is on record, so everybody is asked for.
    const AsyncTask<> load = since.isEmpty() ? fill(pageSize, {}) : fetchChanges(since, pageSize);
    return load.continueWith(this, [this](const AsyncTask<>& task) {
        // The array is read from the table even when the request failed, so it shows the last
        // stored state. The task is passed on, and the caller still learns of the failure.
        if (!task.isCancelled()) setDataArray(DBBookFriendModel::all());
        return task;
    });
}

AsyncTask<> ZQBookFriendBusiness::fetchChanges(const QString& since, const QString& pageSize) {
    return ask(ZQ50API::fetchUserBookFriendsList("new", since, pageSize))
        .then(this, [](const Ref<ZQBookFriendListRequest>& answer) {
            const auto& changes = answer->bookFriendsArray;
            // Without changes the mark stays as it was, and first() below would have nothing to
            // read.
            if (changes.isEmpty()) return;
            DBBookFriendModel::inOneGo([&] {
                for (const auto& model : changes) {
                    const auto record = DBBookFriendModel::recordOf(*model);
                    // The server reports an ended relation as a change too; its row has to go, not
                    // be saved.
                    record->relationShip == noRelation ? record->remove() : record->save();
                }
                // The mark is the date of the first change in the answer, and the next call sends
                // it as since. It is set after the rows, within the same inOneGo.
                DBBookFriendModel::setSyncedUntil(changes.first()->createDateLong);
            });
        });
}

// The table changes only once everybody is here: what an earlier run has left in it may be only a part.
AsyncTask<> ZQBookFriendBusiness::fill(const QString& pageSize, const BookFriends& before) {
    // The first page is asked for with "new" and no date, later ones with "old" and the date of
    // the last friend gathered so far.
    const QString act = before.isEmpty() ? "new" : "old";
    const QString date = before.isEmpty() ? "" : before.last()->createDateLong;
    return ask(ZQ50API::fetchUserBookFriendsList(act, date, pageSize))
        .then(this, [=, this](const Ref<ZQBookFriendListRequest>& answer) {
            BookFriends friends = before;
            for (const auto& model : answer->bookFriendsArray)
                friends << DBBookFriendModel::recordOf(*model);
            const qsizetype added = friends.size() - before.size();
            // A full page means that there may be more. With a size of 1000, an answer of 1000
            // asks again and one of 400 ends the load; after exactly 2000 friends a third, empty
            // answer ends it. A size that is 0 or no number takes a single page.
            if (added > 0 && pageSize.toInt() > 0 && added % pageSize.toInt() == 0)
                return fill(pageSize, friends);
            DBBookFriendModel::replaceAll(friends);
            return AsyncTask<>::withValue({});
        });
}

QString ZQBookFriendBusiness::actionFor(qint64 relationShip) {
    const bool canFollow = relationShip == RelationShip::None || relationShip == RelationShip::Follower;
    return canFollow ? ZQ50API::addBookFriend : ZQ50API::cancelBookFriend;
}

// Must match actionFor: None and Follower gain the user's following, while Mutual falls back to
// Follower and Followed to None.
qint64 ZQBookFriendBusiness::relationAfterAction(qint64 relationShip) {
    switch (relationShip) {
    case RelationShip::None:
        return RelationShip::Followed;
    case RelationShip::Follower:
        return RelationShip::Mutual;
    case RelationShip::Mutual:
        return RelationShip::Follower;
    default:
        return RelationShip::None;
    }
}

AsyncTask<> ZQBookFriendBusiness::sendAttention(const QString& pubId, const QString& action) {
    const QString token = UserInfo::sharedInstance().token;
    return RawAnswer::accepted(ZQ50API::addOrCacelAttentionBookFriend(token, pubId, action))
        .then(nullptr, [=](const RawAnswer&) {
            // Somebody else may have signed in while the request ran. Cancelling spares them the
            // message and keeps the callers from changing the relation.
            if (token != UserInfo::sharedInstance().token) return AsyncTask<>::cancelled();
            ZQHUD::alertWithMessage(action == ZQ50API::cancelBookFriend ? "取消关注成功" : "添加关注成功");
            return AsyncTask<>::withValue({});
        });
}

AsyncTask<> ZQBookFriendBusiness::addOrCancelAttentionWithModel(const Ref<DBBookFriendModel>& model,
                                                                const QString& action) {
    return sendOnce(*model, "attention", [&] { return sendAttention(model->pubCustId, action); })
        .then(nullptr, [model](Nothing) {
            // An unknown relation is left alone, because toInt() would turn such text into 0,
            // which is one of the listed values.
            if (!QStringList{"-1", "0", "1", "2"}.contains(model->relationShip)) return;
            model->relationShip = QString::number(relationAfterAction(model->relationShip.toInt()));
            model->relationShip == noRelation ? model->remove() : model->save();
        });
}

AsyncTask<> ZQBookFriendBusiness::toggleAttention(const Ref<RecommendBookFriendModel>& reader) {
    if (reader->pubCustId.isEmpty()) return AsyncTask<>::cancelled();
    // The action is derived from the relation before the change; the continuation replaces that
    // relation only after success.
    const auto send = [&] { return sendAttention(reader->pubCustId, actionFor(reader->relationShip)); };
    return sendOnce(*reader, "attention", send).then(nullptr, [reader](Nothing) {
        reader->relationShip = relationAfterAction(reader->relationShip);
    });
}

// Turns "中文" into "zhong wen": the marks are split from their letters by NFD, removed, and the
// rest is joined again.
QString ZQBookFriendBusiness::phonetic(const QString& text) {
    UErrorCode error = U_ZERO_ERROR;
    static const std::unique_ptr<icu::Transliterator> toLatin(icu::Transliterator::createInstance(
        "Han-Latin; NFD; [:Nonspacing Mark:] Remove; NFC", UTRANS_FORWARD, error));
    // The transliterator is made once. If that failed, each later call returns its text unchanged,
    // too.
    if (!toLatin) return text;
    icu::UnicodeString letters(reinterpret_cast<const char16_t*>(text.utf16()), int32_t(text.size()));
    toLatin->transliterate(letters);
    return QString::fromUtf16(letters.getBuffer(), letters.length());
}

#include "moc_ZQBookFriendBusiness.cpp"
