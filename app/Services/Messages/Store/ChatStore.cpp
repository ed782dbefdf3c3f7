/*
 * Saves the user's chat messages as rows of the message database and keeps, in a property list
 * beside it, an unread count for each chatter. Sent and received messages go the same way:
 * newChatRow gives the row its time, id and type, the caller fills in both parties, and
 * savedChatRow stores it. Saving a row leaves the counts alone, so countReceived or
 * changeChatNoReadNumberWithChatter has to be called as well. The counts are read from the file
 * anew in each call, changed as a whole map and written back.
 */
#include "app/Services/Messages/Store/ChatStore.h"

#include "app/Common/UserInfo.h"
#include "app/Services/Messages/Store/MessageDatabase.h"
#include "app/Services/Messages/Store/MessageFormat.h"
#include "platform/core/Files.h"
#include "platform/core/Log.h"
#include "platform/core/PropertyList.h"
#include "platform/services/Messaging.h"

#include <QFile>

namespace {
constexpr int historyPageSize = 10;
const QString somebody = "书友";

// The condition is joined by "and" without brackets, so an "or" in it would let in other chatters'
// rows. Its values are added behind the two accounts because the placeholders stand in that order.
Where withChatter(const QString& chatter, const QString& condition = "1", const QVariantList& values = {}) {
    Where where("(mfrom = ? or mto = ?) and " + condition, chatter, chatter);
    where.values += values;
    return where;
}

Where withChatterOrAll(const QString& chatter, const QString& condition) {
    return chatter.isEmpty() ? Where(condition) : withChatter(chatter, condition);
}

// A null text and an empty one become the same in a row.
QString orEmptyText(const QString& text) { return text.isNull() ? "" : text; }

// Once personalInfo is there its name is taken, even an empty one; nickName counts only without
// it.
QString ownNickName() {
    const UserInfo& user = UserInfo::sharedInstance();
    return orEmptyText(user.personalInfo ? user.personalInfo->nickNameAll : user.nickName);
}

// Later than every other row, whatever the clock does.
qint64 nextChatTimestamp(const QDateTime& now) {
    static qint64 last = 0;
    const auto newest = messageDatabase().searchSingle<ZQChatTextModel>({}, "timestamp desc");
    // The greatest of three wins: with the clock at 1000 and the newest row at 5000 the result is
    // 5001. The static value covers what the table can't tell, such as a row that was deleted or
    // not saved.
    last =
        std::max({MessageFormat::convertDateToLongValue(now), last + 1, newest ? newest->timestamp + 1 : 0});
    return last;
}

Ref<ZQChatTextModel> newChatRow(ChatKind kind, const QVariant& content, const QDateTime& sent = {}) {
    const QDateTime now = MessageFormat::now();
    const auto row = make<ZQChatTextModel>();
    // The timestamp is unique, so it serves as msgId too, and it gives the order of arrival. The
    // time text is when the message was sent: one sent at 10:00 that comes at 12:00 shows 10:00
    // but stands after a row of 11:00. A sending time in the future is cut to now.
    row->timestamp = nextChatTimestamp(now);
    row->msgId = QString::number(row->timestamp);
    row->time = MessageFormat::convertDateToString(sent.isValid() ? std::min(sent, now) : now);
    row->type = MessageFormat::nameOfKind(kind);
    row->content = orEmptyText(MessageFormat::convertContentToJSON(content));
    row->count = 1;
    return row;
}

// The row is returned even when saving fails, so a result that isn't null does not prove that it
// is in the database.
Ref<ZQChatTextModel> savedChatRow(const Ref<ZQChatTextModel>& row) {
    if (!saveRecord(*row)) LogWarning("a chat message is not saved");
    return row;
}

// Renews one side of the page that searchMessagesInDBWithUsername is about to read. Ten rows of
// each side are enough, as a page of ten can't hold more of either. An empty name or avatar leaves
// the old one standing.
void renewPartnerInRows(const ChatPartner& partner, const QString& side, const QString& accountColumn,
                        qint64 before) {
    QVariantMap columns;
    if (!partner.custImg.isEmpty()) columns["userPic" + side] = partner.custImg;
    if (!partner.nickName.isEmpty()) columns["nickName" + side] = partner.nickName;
    const auto rows = messageDatabase().search<ZQChatTextModel>(
        Where(accountColumn + " = ? and timestamp < ?", partner.imAccount, before), "timestamp desc", 0,
        historyPageSize);
    if (rows.isEmpty()) return;
    // The rows came newest first, so last() is the lower bound; "between" includes both ends.
    messageDatabase().updateWhere<ZQChatTextModel>(
        columns, Where(accountColumn + " = ? and timestamp between ? and ?", partner.imAccount,
                       rows.last()->timestamp, rows.first()->timestamp));
}

// Without a file the result is invalid, which changeChatNoReadNumberWithChatter tells apart from
// an empty map.
QVariant unreadCounts() {
    const QString path = ChatStore::unReadChatMsgFilePath();
    return QFile::exists(path) ? PropertyList::readFile(path) : QVariant();
}

void saveUnreadCounts(const QVariantMap& counts) {
    if (counts != unreadCounts().toMap())
        Files::writeWithoutWaiting(ChatStore::unReadChatMsgFilePath(), *PropertyList::write(counts));
}
}

Ref<ZQChatTextModel> ChatStore::messageConfigureWithContent(const QVariant& content, ChatKind kind,
                                                            const ChatPartner& to, const QVariant& subInfo) {
    const UserInfo& user = UserInfo::sharedInstance();
    const auto row = newChatRow(kind, content);
    if (subInfo.isValid()) row->subContent = MessageFormat::convertContentToJSON(subInfo);
    row->userId = orEmptyText(user.userPubId);
    row->userPicFrom = orEmptyText(user.headportrait);
    row->userPicTo = orEmptyText(to.custImg);
    row->nickNameFrom = ownNickName();
    row->nickNameTo = orEmptyText(to.nickName);
    row->mfrom = user.imAccount;
    row->mto = to.imAccount;
    // Own rows are read from the start, and unReadMsgCount leaves them out by isSelf as well.
    row->isSelf = row->isRead = true;
    row->channelOwner = isChannelOwner(to.channelOwner);
    return savedChatRow(row);
}

Ref<ZQChatTextModel> ChatStore::messageConfigureWithContent(const ServiceMessage& received, bool hasRead) {
    const QVariantMap message = MessageFormat::decode(received);
    const auto kind = MessageFormat::kindNamed(message["type"].toString());
    // Left before newChatRow, so an unknown type uses up no timestamp and saves nothing.
    if (!kind) return nullptr;
    const auto row = newChatRow(*kind, message["content"], received.sent);
    // The sender's details are copied from his newest earlier row, not from the message. The
    // search has to run before the new row is saved, or it would find that row itself.
    const auto before =
        messageDatabase().searchSingle<ZQChatTextModel>(Where("mfrom = ?", received.from), "timestamp desc");
    row->userId = before ? before->userId : "";
    row->userPicFrom = before ? before->userPicFrom : "";
    row->nickNameFrom = before ? before->nickNameFrom : somebody;
    row->channelOwner = before ? before->channelOwner : 0;
    row->userPicTo = orEmptyText(UserInfo::sharedInstance().headportrait);
    row->nickNameTo = ownNickName();
    row->mfrom = received.from;
    row->mto = received.to;
    row->isRead = hasRead;
    return savedChatRow(row);
}

// Changes all rows that came from this account, old ones too. Without a nickname they go back to
// the general name instead of keeping the last one.
void ChatStore::identifySender(const ChatPartner& sender, const QString& publicId) {
    messageDatabase().updateWhere<ZQChatTextModel>(
        {{"userId", orEmptyText(publicId)},
         {"userPicFrom", orEmptyText(sender.custImg)},
         {"nickNameFrom", sender.nickName.isEmpty() ? somebody : sender.nickName},
         {"channelOwner", sender.channelOwner}},
        Where("mfrom = ?", sender.imAccount));
}

ChatStore::ChatRows ChatStore::searchMessagesInDBWithUsername(const ChatPartner& partner,
                                                              qint64 lastTimestamp) {
    // Both sides are renewed before the search, so that the rows returned already have the new
    // name and avatar. The bound is exclusive: the oldest timestamp on show fetches the page
    // before it.
    renewPartnerInRows(partner, "From", "mfrom", lastTimestamp);
    renewPartnerInRows(partner, "To", "mto", lastTimestamp);
    return messageDatabase().search<ZQChatTextModel>(
        withChatter(partner.imAccount, "timestamp < ?", {lastTimestamp}), "timestamp desc", 0,
        historyPageSize);
}

ChatStore::ChatRows ChatStore::messagesAfter(const QString& chatter, qint64 timestamp) {
    return messageDatabase().search<ZQChatTextModel>(withChatter(chatter, "timestamp > ?", {timestamp}),
                                                     "timestamp");
}

// Removes both directions but not the chatter's entry in the counts file; unReadChatMsg passes
// over an entry that has no rows.
void ChatStore::removeMsgWithChatter(const QString& chatter) {
    messageDatabase().removeWhere<ZQChatTextModel>(withChatter(chatter));
}

void ChatStore::failUnsentMessages() {
    // Only own rows whose sendStatus is still 0 change; any other status stays.
    messageDatabase().updateWhere<ZQChatTextModel>({{"sendStatus", int(ZQChatTextModel::Failed)}},
                                                   Where("isSelf = 1 and sendStatus = 0"));
}

// The keys of the counts file decide which conversations appear, whatever their count, so one with
// "0" is listed too.
ChatStore::ChatRows ChatStore::unReadChatMsg() {
    ChatRows rows;
    for (const QString& chatter : unreadCounts().toMap().keys())
        if (const auto row =
                messageDatabase().searchSingle<ZQChatTextModel>(withChatter(chatter), "timestamp desc"))
            rows << row;
    std::sort(rows.begin(), rows.end(),
              [](const auto& a, const auto& b) { return a->timestamp > b->timestamp; });
    return rows;
}

int ChatStore::unReadCountWithChatter(const QString& chatter) {
    return unreadCounts().toMap().value(chatter).toInt();
}

void ChatStore::changeChatNoReadNumberWithChatter(const QString& chatter, int addCount) {
    const QVariant file = unreadCounts();
    // With no file there is nothing to reset, and none is made for it.
    if (addCount == 0 && !file.isValid()) return;
    QVariantMap counts = file.toMap();
    // With a count of 3, adding 2 gives 5, 0 gives 0, and -1 is raised to 0 and leaves 3. A
    // chatter not yet listed gets "0" by -1, which is what lists him.
    counts[chatter] =
        QString::number(addCount == 0 ? 0 : counts.value(chatter).toInt() + std::max(addCount, 0));
    saveUnreadCounts(counts);
}

// Counts by mfrom, so it is meant for received rows. A read row adds 0 but still makes an entry;
// two unread rows of a new chatter give "2". The file is written once, after all rows.
void ChatStore::countReceived(const ChatRows& rows) {
    QVariantMap counts = unreadCounts().toMap();
    for (const auto& row : rows)
        counts[row->mfrom] = QString::number(counts.value(row->mfrom).toInt() + !row->isRead);
    saveUnreadCounts(counts);
}

QString ChatStore::unReadChatMsgFilePath() {
    return chatDatabaseFolder() + QString("/%1ChatNoReadNumber.txt").arg(currentUsersDigest());
}

int ChatStore::unReadMsgCount() {
    return messageDatabase().rowCount<ZQChatTextModel>(Where("isSelf =0 and isRead =0"));
}

// The newest row that has isHomeDelete 0, whether it is read or not.
Ref<ZQChatTextModel> ChatStore::unReadLatestOnlyChatMsg() {
    return messageDatabase().searchSingle<ZQChatTextModel>(Where("isHomeDelete =0"), "timestamp desc");
}

// Changes the rows alone; the counts file is reset through changeChatNoReadNumberWithChatter.
void ChatStore::resetChatMsgIsReadWithType(const QString& chatter) {
    messageDatabase().updateWhere<ZQChatTextModel>({{"isRead", 1}}, withChatterOrAll(chatter, "isRead =0"));
}

// Touches only rows already read, so resetChatMsgIsReadWithType has to come first if unread rows
// are to be included.
void ChatStore::resetChatMsgCountWityChatter(const QString& chatter) {
    messageDatabase().updateWhere<ZQChatTextModel>({{"count", 0}},
                                                   withChatterOrAll(chatter, "isRead =1 and count !=0"));
}

void ChatStore::deleteChatMsgHome() {
    QFile::remove(unReadChatMsgFilePath());
    messageDatabase().removeWhere<ZQChatTextModel>({});
}
