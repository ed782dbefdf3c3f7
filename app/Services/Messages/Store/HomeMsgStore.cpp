/*
 * Turns events on the phone, custom messages and pushes into rows of the notification centre, and
 * answers what is unread and what is latest. Events and custom messages look for an earlier row on
 * the same subject, change it and save it in place of all that matched. Pushes are matched by
 * planId instead, and isPush keeps their rows out of that gathering. Three fields hold the state:
 * isRead, count, and countBeforeRead, from which the unread sums are made; each has its own reset.
 */
#include "app/Services/Messages/Store/HomeMsgStore.h"

#include "app/Common/Owner.h"
#include "app/Common/UserInfo.h"
#include "app/Services/Messages/Store/MessageDatabase.h"
#include "app/Services/Messages/Store/MessageFormat.h"
#include "app/Services/Messages/Store/ZQHomeMsgHandler.h"
#include "platform/core/Log.h"
#include "platform/core/UserDefaults.h"

namespace {
// The _id decides between rows with the same timestamp.
const QString newestHomeRowFirst = "timestamp desc, _id desc";

// Messages of these types gather in one row for each msgId; a custom message of another type gets
// a row of its own.
bool isMergedType(const QString& type) {
    return QStringList{"channel_artical", "channel_booklist", "bar",
                       "book_friend",     "bar_host_pass",    MessageFormat::mediaUpdateType}
        .contains(type);
}

// A push whose type is not among these words leaves no row at all.
bool isPushType(const QString& type) {
    return QString(
               "book channelbook bookbar channel activity subject other notice send_book send_bell send_all "
               "leafturn firstbite pushcolumn got_silver_bell system_push get_big_channel zq_mlmmsg "
               "zq_readactivity")
        .split(' ')
        .contains(type);
}

QString firstLoginKey() { return QString("User%1Login").arg(currentUsersDigest()); }

// All that is said about one channel is of one kind.
Where aboutTheSame(const QString& type, const QString& msgId) {
    // A type of the channel group is widened to the whole group, so a row about the channel is
    // found whichever of those types it has. In SQL "= NULL" holds for no row, so a null id is
    // searched as an empty text.
    const bool isChannel = ZQHomeMsgHandler::msgTypes("channel").contains(type);
    return Where(ZQHomeMsgHandler::msgTypesStr(isChannel ? "channel" : type) + " and column_msgId = ?",
                 msgId.isNull() ? "" : msgId);
}

// Leaves pushed rows out, so a message that gathers neither changes nor removes one.
Where gatheringRows(const QString& type, const QString& msgId) {
    Where where = aboutTheSame(type, msgId);
    where.text += " and isPush = 0";
    return where;
}

// All by the servers' clock, as pushed messages tell it: the lists go by it.
void stampWithTime(ZQHomeMsgDBModel& row, const QDateTime& sent = {}) {
    const QDateTime time = sent.isValid() ? sent : MessageFormat::now();
    row.time = MessageFormat::convertDateToString(time);
    row.timestamp = MessageFormat::convertDateToLongValue(time);
}

// The condition may match several rows; all go and this one takes their place. Both steps share a
// transaction, and the save is tried only if the removal succeeded.
bool saveInPlaceOf(ZQHomeMsgDBModel& row, const Where& earlier) {
    Database& database = messageDatabase();
    return database.transaction(
        [&] { return database.removeWhere<ZQHomeMsgDBModel>(earlier) && database.save(row); });
}

// Tells whether the user's table already has what a guest's row says: by the plan if it has one,
// by subject if its type gathers, else by equal type, time, id and title. "is" lets a null match a
// null, which "=" would not.
bool hasLikeOf(const ZQHomeMsgDBModel& row) {
    const bool gathers = !row.isPush && (isMergedType(row.type) || row.type == "channel");
    const Where like = row.planId ? Where("planId = ?", row.planId)
                       : gathers  ? gatheringRows(row.type, row.column_msgId)
                                  : Where("type = ? and timestamp = ? and column_msgId is ? and title is ?",
                                          row.type, row.timestamp, row.column_msgId, row.title);
    return messageDatabase().rowCount<ZQHomeMsgDBModel>(like) > 0;
}

// Copies the guests' rows and leaves the guest table as it is. The check for a like row keeps a
// second run from doubling them; it also means that of two guest rows that gather on one subject,
// the earlier is taken and the later skipped.
void takeOverGuestRows() {
    Database& database = messageDatabase();
    if (!UserInfo::isUserLogin() || !database.hasTable(ZQHomeMsgDBModel::guestTable)) return;
    const QString select = "select * from " + ZQHomeMsgDBModel::guestTable + " order by timestamp";
    for (const auto& row : database.searchWithQuery<ZQHomeMsgDBModel>(select)) {
        // The number belongs to the guest table and could hit on another row of the user's.
        row->_id = 0;
        if (row->type != "welcome" && !hasLikeOf(*row)) database.save(*row);
    }
}

// The first welcome brings in the guests' rows and leaves isRead and count as they are; later ones
// are marked unread with a count of 1. Until endUsersFirstLogin is called, each welcome is treated
// as the first.
void wordWelcome(ZQHomeMsgDBModel& row) {
    if (HomeMsgStore::isUserFirstLogin()) {
        takeOverGuestRows();
    } else {
        row.isRead = false;
        row.count = 1;
    }
    row.column_msgId = QString::number(double(QDateTime::currentMSecsSinceEpoch()), 'f', 6);
    row.title = row.descriprionContent = "欢迎回到Velmora读书";
    row.subTitle = "学而不思则罔，思而不学则殆。Velmora读书欢迎你的回来！";
    row.picUrl = "";
}

// A field that is missing empties the row's earlier text.
void takeTexts(ZQHomeMsgDBModel& row, const QVariantMap& fields) {
    row.column_msgId = fields["msgId"].toString();
    row.title = fields["title"].toString();
    row.descriprionContent = fields["description"].toString();
    row.subTitle = fields["subTitle"].toString();
    row.picUrl = fields["icon"].toString();
}

void wordFollowedChannel(ZQHomeMsgDBModel& row, const QVariantMap& content) {
    const QVariant source = content["source"];
    // A textual source also decides the type: "5" makes "channel" into "channel_artical" and is
    // kept, "1" makes it "channel_booklist" and is saved as "0". A source that is a number is kept
    // as text and leaves the type alone.
    if (source.typeId() == QMetaType::QString) {
        const bool isArticle = source == "3" || source == "5";
        if (content["type"] == "channel") row.type = isArticle ? "channel_artical" : "channel_booklist";
        row.source = isArticle ? source.toString() : "0";
    } else if (!source.isNull()) {
        row.source = source.toString();
    }
    takeTexts(row, content);
    // A subDescription, if there is one, takes the place of the description set by takeTexts.
    if (const QString better = content["subDescription"].toString(); !better.isEmpty())
        row.descriprionContent = better;
    row.userId = content.value("ownerCustId", "").toString();
    row.contentUrl = content["contentUrl"].toString();
    row.subId = content["subId"].toString();
    ++row.count;
}

// True when an activity row with this id is already marked isProcess, even if it came with another
// plan.
bool isRewardDone(const QString& type, const QString& activityId) {
    const Where done("type = 'activity' and isProcess = 1 and column_msgId is ?", activityId);
    return type == "activity" && messageDatabase().rowCount<ZQHomeMsgDBModel>(done) > 0;
}

// A template because a push is saved in two tables, whose row types share these fields.
template <typename Row>
void savePushRow(const Ref<Row>& row, const Ref<Row>& earlier, const QVariantMap& push, const QString& type) {
    row->column_msgId = push["msgId"].toString();
    row->type = type;
    row->subType = push["type"].toString().isEmpty() ? "" : push["type"].toString();
    row->userId = "";
    row->title = push["title"].toString();
    row->descriprionContent = push["description"].toString();
    row->subId = push["subId"].toString();
    row->picUrl = push["icon"].toString();
    row->count = row->countBeforeRead = 1;
    // The push gives milliseconds, while the time text is made from whole seconds: 61500 is kept
    // as the timestamp and shown as second 61.
    row->timestamp = push["time"].toLongLong();
    row->time = MessageFormat::convertDateToString(QDateTime::fromSecsSinceEpoch(row->timestamp / 1000));
    row->planId = push["planId"].toLongLong();
    // With the earlier _id the save goes to the earlier row. Its words are new by now, but what
    // the user did with it is carried over.
    if (earlier) {
        row->_id = earlier->_id;
        row->isRead = earlier->isRead;
        row->isProcess = earlier->isProcess;
        row->count = earlier->count;
        row->countBeforeRead = earlier->countBeforeRead;
    }
    // Comes after the copying, which would otherwise overwrite it with the earlier row's value.
    if (isRewardDone(type, row->column_msgId)) row->isProcess = true;
    if (!saveRecord(*row)) LogWarning("a push message is not saved");
}

void changeHomeRows(const QString& column, int value, const Where& where) {
    messageDatabase().updateWhere<ZQHomeMsgDBModel>({{column, value}}, where);
}
}

void HomeMsgStore::welcomeAndFollowChannelMsgSaveWithContent(const QVariantMap& content, const QString& type,
                                                             bool isRead) {
    // Channels and bars are looked up by their id, anything else by type alone, so there is one
    // welcome row at a time.
    const Where earlier = type == "channel" || type == "bar"
                              ? gatheringRows(type, content["msgId"].toString())
                              : Where("type = ?", type);
    // The oldest match is the one carried on; saveInPlaceOf removes the others with it.
    auto row = messageDatabase().searchSingle<ZQHomeMsgDBModel>(earlier, "timestamp");
    if (!row) {
        row = make<ZQHomeMsgDBModel>();
        row->isRead = true;
        row->type = content.value("type", type).toString();
        row->userId = "";
    }
    if (type == "welcome") wordWelcome(*row);
    if (type == "channel") wordFollowedChannel(*row, content);
    if (type == "bar") {
        takeTexts(*row, content);
        row->isRead = isRead;
        ++row->count;
    }
    stampWithTime(*row);
    // An event on the phone adds nothing to the unread sum, even when a bar's row is marked
    // unread.
    row->countBeforeRead = 0;
    if (!saveInPlaceOf(*row, earlier)) LogWarning("a %1 message is not saved", type);
}

bool HomeMsgStore::messageHomeConfigureWithContent(const QVariantMap& content, const QString& givenType,
                                                   const QDateTime& sent) {
    // Without a given type the fields are in the inner "content", as an object or as text, and
    // name their own type. With one, the map itself holds the fields.
    const QVariantMap custom = givenType.isEmpty() ? MessageFormat::objectOf(content["content"]) : content;
    const QString type = givenType.isEmpty() ? custom["type"].toString() : givenType;
    const QVariantMap fields = MessageFormat::convertMsgJsonContentToDictWithContent(custom, type);
    // Where("0") matches no row, so a type that doesn't gather finds nothing to carry on and
    // saveInPlaceOf removes nothing. For "bar" with id 5 the earlier row is found and its counts
    // go up by one.
    const Where earlier = isMergedType(type) ? gatheringRows(type, fields["msgId"].toString()) : Where("0");
    auto row = messageDatabase().searchSingle<ZQHomeMsgDBModel>(earlier, newestHomeRowFirst);
    if (!row) row = make<ZQHomeMsgDBModel>();
    row->type = type;
    row->content = MessageFormat::convertContentToJSON(custom);
    takeTexts(*row, fields);
    row->userId = fields["userId"].toString();
    row->contentUrl = fields["contentIcon"].toString();
    row->subId = fields["subId"].toString();
    row->source = fields["source"].toString();
    ++row->count;
    ++row->countBeforeRead;
    row->isRead = false;
    stampWithTime(*row, sent);
    return saveInPlaceOf(*row, earlier);
}

void HomeMsgStore::messagePushConfigureWithContent(const QVariantMap& push, const QString& type) {
    if (!isPushType(type)) return;
    const qint64 plan = push["planId"].toLongLong();
    // Plan 0 means no plan, which is also what a missing planId gives, so such pushes never match
    // one another. Both searches have to run before savePushRow, or they would find the rows just
    // saved.
    const auto earlierPush = messageDatabase().searchSingle<ZQPushModel>(
        Where("planId = ? and planId != 0 and owner = ?", plan, Owner::current()));
    const auto earlierHome =
        messageDatabase().searchSingle<ZQHomeMsgDBModel>(Where("planId = ? and planId != 0", plan));
    // The push row is kept apart from the one on show. Found without its home row, it tells that
    // the message was there before and is not to come back.
    const auto pushRow = make<ZQPushModel>();
    pushRow->content = MessageFormat::convertContentToJSON(push["content"]);
    pushRow->owner = Owner::current();
    savePushRow(pushRow, earlierPush, push, type);
    if (earlierPush && !earlierHome) return; // the user has deleted it
    const auto homeRow = make<ZQHomeMsgDBModel>();
    homeRow->isPush = true;
    savePushRow(homeRow, earlierHome, push, type);
}

// Notifications are counted by rows, bars and book updates by the messages gathered in them: two
// unread bar rows with countBeforeRead 3 and 2 give 5. Other types give 0.
int HomeMsgStore::unReadHomeMsgCountWithType(const QString& type) {
    const Where unread(ZQHomeMsgHandler::msgTypesStr(type) + " and isRead=0");
    if (type == "notification") return messageDatabase().rowCount<ZQHomeMsgDBModel>(unread);
    if (type != "bar" && type != MessageFormat::mediaUpdateType) return 0;
    int sum = 0;
    for (const auto& row : messageDatabase().search<ZQHomeMsgDBModel>(unread))
        sum += row->countBeforeRead;
    return sum;
}

HomeMsgStore::HomeRows HomeMsgStore::latestCustomMsgWithType(const QString& group, int count) {
    const Where where(group == "channel" ? "type = 'channel_booklist' or type = 'channel_artical'"
                                         : ZQHomeMsgHandler::msgTypesStr(group));
    const UserInfo& user = UserInfo::sharedInstance();
    // A tourist with a token gets all rows of these two groups, oldest first; count is not
    // applied.
    if ((group == "channel" || group == "bar") && !user.token.isEmpty() && user.isTourist)
        return messageDatabase().search<ZQHomeMsgDBModel>(where, "timestamp, _id");
    return messageDatabase().search<ZQHomeMsgDBModel>(where, newestHomeRowFirst, 0, count);
}

// Pushed rows count here too, unlike in gatheringRows.
bool HomeMsgStore::hasHomeMsg(const QString& type, const QString& msgID) {
    return messageDatabase().rowCount<ZQHomeMsgDBModel>(aboutTheSame(type, msgID)) > 0;
}

HomeMsgStore::HomeRows HomeMsgStore::sortDataArrayWithArray(HomeRows rows) {
    // Compares the time texts, not the timestamps; rows with equal texts keep their order.
    std::stable_sort(rows.begin(), rows.end(),
                     [](const auto& a, const auto& b) { return a->time < b->time; });
    return rows;
}

// countBeforeRead stays. The unread sum passes over read rows, but the next message makes the row
// unread again and adds to the old number, so that needs its own reset.
void HomeMsgStore::resetMsgIsReadWithType(const QString& group) {
    changeHomeRows("isRead", 1, Where(ZQHomeMsgHandler::msgTypesStr(group) + " and isRead = 0"));
}

void HomeMsgStore::resetMsgCountZeroWithType(const QString& group) {
    changeHomeRows("count", 0, Where(ZQHomeMsgHandler::msgTypesStr(group) + " and count != 0"));
}

void HomeMsgStore::resetHomeMsgCountBeforeReadZeroWithType(const QString& type, const QString& msgID) {
    changeHomeRows("countBeforeRead", 0, aboutTheSame(type, msgID));
}

// The flag is set when the first login is over, hence the negation.
bool HomeMsgStore::isUserFirstLogin() { return !UserDefaults::standard().boolean(firstLoginKey()); }

void HomeMsgStore::endUsersFirstLogin() { UserDefaults::standard().set(firstLoginKey(), true); }
