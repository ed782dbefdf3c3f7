/*
 * Translates between the messages as they travel and the plain values that the stores save. A chat
 * message is wrapped as JSON with its sender's details, and a received one is unpacked from the
 * "zqim" entry. Custom messages have a different shape for each type, so a table says where each
 * has its fields: fieldsOfType picks the entry, textInCustom tries its places in order, and
 * valueInCustom fetches from one place. Dates are turned into the texts and millisecond numbers
 * that the rows keep.
 */
#include "app/Services/Messages/Store/MessageFormat.h"

#include "app/Common/UserInfo.h"
#include "app/ZQFramework/Category/NSString/DictionaryValue.h"
#include "app/ZQFramework/Network/ServersTime.h"
#include "platform/core/DateFormat.h"
#include "platform/services/Messaging.h"

namespace {
// Where a custom type has its fields: "bar.barName" is in the inner object "bar", "'text" is that text.
// Of several parted by "|" the first counts that isn't empty; by "?", the first that is there.
struct CustomFields {
    // Several types that share an entry are parted by spaces. The entries are filled by position,
    // so the order of the members matters; those left out at the end are empty and yield empty
    // texts.
    QString types, msgId, title, description, subTitle, icon, userId, contentIcon, subId, source;
};

const QList<CustomFields>& customFields() {
    // The quoted text at the end is the last resort: with an empty title and the content "hi" the
    // result is "hi", with both empty it is the fixed text.
    static const QString post = "articleVo.title|articleVo.content|'美图贴子",
                         article = "articleVo.title|articleVo.content|'美图文章",
                         name = "commentVo.nickName1", avatar = "commentVo.commentImg";
    static const QList<CustomFields> all{
        {"channel_artical", "channel.channelId", "channel.title", "digest.cardRemark", "digest.cardTitle",
         "channel.icon", "channel.ownerCustId", "digest.pic1Path", "digest.id", "digest.type"},
        {"channel_booklist", "channel.channelId", "channel.title", "content", "bookList.name", "channel.icon",
         "channel.ownerCustId", "bookList.imageUrl", "bookList.booklistId"},
        {"bar", "bar.barId", "bar.barName", "content", "", "bar.barImgUrl"},
        {MessageFormat::mediaUpdateType, "mediaId", "title", "lastChapterName", "", "coverPic"},
        {"bar_post_comment", "articleVo.mediaDigestId", name, "content", post, avatar, "commentVo.userId"},
        {"bar_post_comment_reply", "articleVo.mediaDigestId", name, "content", "replyCommentVo.content",
         avatar, "replyCommentVo.userId"},
        {"bar_post_prize", "articleVo.mediaDigestId", name, "content", post, avatar, "praiseVo.encyptUserId"},
        {"bar_post_best bar_post_top", "article.mediaDigestId", "barHost.nickName", "content",
         "article.title|article.content|'美图贴子", "barHost.custImg", "barHost.custId"},
        {"book_friend", "bookFriend.imAccount", "bookFriend.nickName", "content", "bookFriend.introduct",
         "bookFriend.custImg"},
        {"bar_host_pass", "bar.barId", "bar.title", "content", "bar.barDesc", "bar.barImgUrl"},
        {"bar_host_refuse", "barId", "content", "content", "content"},
        {"report", "targetId", "'举报消息", "content", "targetType"},
        {"article_delete_by_manager article_delete comment_delete", "barId", "title?content", "content",
         "content"},
        {"user_grade_update", "barId", "'恭喜升级啦！", "content", "content"},
        {"article_post_comment", "commentVo.targetId", name, "content", article, avatar, "commentVo.userId"},
        {"article_post_comment_reply", "commentVo.targetId", name, "content", "replyCommentVo.content",
         avatar, "replyCommentVo.userId"},
        {"article_post_prize", "praiseVo.targetId", name, "content", article, avatar,
         "praiseVo.encyptUserId"},
        {"pre_get_silver_bell", "'0", "title?content", "content", "content"},
    };
    return all;
}

// Compares whole words, so "bar" doesn't hit "bar_host_pass". An unknown type gets an entry
// without places, and with it empty texts.
CustomFields fieldsOfType(const QString& type) {
    for (const CustomFields& fields : customFields())
        if (fields.types.split(' ').contains(type)) return fields;
    return {};
}

// Goes one level deep: the part before the first dot names the object, all the rest is the key in
// it. The inner object may itself be text, which objectOf unpacks. If it is missing, the value is
// null.
QVariant valueInCustom(const QVariantMap& custom, const QString& place) {
    if (place.isEmpty()) return {};
    if (place.startsWith('\'')) return place.mid(1);
    if (!place.contains('.')) return custom.value(place);
    return MessageFormat::objectOf(custom.value(place.section('.', 0, 0))).value(place.section('.', 1));
}

// For "title?content" an empty title that is there ends the search with an empty text, and only a
// missing one leads on to the content. With "|" both lead on. A list with "?" is not split at "|".
QString textInCustom(const QVariantMap& custom, const QString& places) {
    const bool emptyCounts = places.contains('?');
    for (const QString& place : places.split(emptyCounts ? '?' : '|')) {
        const QVariant value = valueInCustom(custom, place);
        if (!value.toString().isEmpty()) return value.toString();
        if (emptyCounts && !value.isNull()) break;
    }
    return "";
}
}

QString MessageFormat::nameOfKind(ChatKind kind) {
    switch (kind) {
    case ChatKind::Share:
        return "Share";
    case ChatKind::Book:
        return "Book";
    case ChatKind::Notify:
        return "Notify";
    default:
        return "Text";
    }
}

// Goes through nameOfKind, so both directions share one set of names. A new kind has to be added
// to the switch and to this list; without its own case it would be named "Text".
std::optional<ChatKind> MessageFormat::kindNamed(const QString& name) {
    for (const ChatKind kind : {ChatKind::Text, ChatKind::Share, ChatKind::Book, ChatKind::Notify})
        if (nameOfKind(kind) == name) return kind;
    return std::nullopt;
}

// Maps and lists become JSON; a plain text stays as it is, without quotes.
QString MessageFormat::convertContentToJSON(const QVariant& content) {
    const bool isObject =
        content.typeId() == QMetaType::QVariantMap || content.typeId() == QMetaType::QVariantList;
    return isObject ? NSString::stringValueWithJson(content) : content.toString();
}

// Wraps the content for sending. An empty nickname gives way to the user name, and a missing
// channelOwner to "0".
QString MessageFormat::convertContentToJSON(const QVariant& content, ChatKind kind) {
    const UserInfo& user = UserInfo::sharedInstance();
    const QString nickName = user.personalInfo ? user.personalInfo->nickNameAll : user.nickName;
    const QString channelOwner = user.personalInfo ? user.personalInfo->channelOwner : QString();
    return convertContentToJSON(QVariantMap{{"type", nameOfKind(kind)},
                                            {"content", content},
                                            {"userId", user.userPubId},
                                            {"userPic", user.headportrait},
                                            {"nickName", nickName.isEmpty() ? user.userName : nickName},
                                            {"channelowner", channelOwner.isEmpty() ? "0" : channelOwner},
                                            {"barlevel", "0"}});
}

// Without the "zqim" entry the map is empty, its type names no kind, and ChatStore saves nothing.
QVariantMap MessageFormat::decode(const ServiceMessage& message) {
    return objectOf(message.ext.value("zqim"));
}

// Takes an object as such or as text; anything else that is no map becomes an empty one.
QVariantMap MessageFormat::objectOf(const QVariant& value) {
    return (value.typeId() == QMetaType::QString ? dictionaryValue(value.toString()) : value).toMap();
}

// Brings any custom type to the same ten keys, which are all there even for an unknown type, so
// HomeMsgStore needs no knowledge of the shapes.
QVariantMap MessageFormat::convertMsgJsonContentToDictWithContent(const QVariantMap& custom,
                                                                  const QString& type) {
    const CustomFields fields = fieldsOfType(type);
    const auto text = [&](const QString& places) { return textInCustom(custom, places); };
    const QString description = text(fields.description);
    return {{"type", type},
            {"title", text(fields.title)},
            {"msgId", text(fields.msgId)},
            {"description", type == mediaUpdateType ? QString("更新到%1").arg(description) : description},
            {"icon", text(fields.icon)},
            {"subTitle", text(fields.subTitle)},
            {"userId", text(fields.userId)},
            {"source", text(fields.source).isEmpty() ? 3 : text(fields.source).toInt()},
            {"contentIcon", text(fields.contentIcon)},
            {"subId", text(fields.subId)}};
}

// The servers' time is in seconds with a fraction: 1.5 becomes 1500 milliseconds.
QDateTime MessageFormat::now() { return QDateTime::fromMSecsSinceEpoch(qint64(serversTime() * 1000)); }

// HomeMsgStore::sortDataArrayWithArray compares these texts, so timeFormat has to keep the order
// of time when sorted as text.
QString MessageFormat::convertDateToString(const QDateTime& date) {
    return DateFormat::text(date, timeFormat);
}
