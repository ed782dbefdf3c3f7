/*
 * Translates the name of a message group into the types it covers, and those into a condition for
 * SQL. msgTypesStr builds on msgTypes, so both agree on what a group contains.
 */
#include "app/Services/Messages/Store/ZQHomeMsgHandler.h"

#include <QMap>

namespace {
// Groups may overlap: "bar_post_best" is in "praise" as well as in "notification". A type added to
// one group doesn't appear in another by itself.
const QMap<QString, QStringList>& messageGroups() {
    static const QStringList praise{"bar_post_best", "bar_post_top", "bar_post_prize", "article_post_prize"};
    static const QMap<QString, QStringList> groups{
        {"channel", {"channel_booklist", "channel_artical", "channel"}},
        {"bell",
         QString("welcome report bar_host_refuse bar_host_pass book channelbook bookbar channel activity "
                 "subject other notice article_delete_by_manager article_delete user_grade_update "
                 "comment_delete leafturn firstbite pushcolumn system_push got_silver_bell "
                 "pre_get_silver_bell")
             .split(' ')},
        {"replyMe",
         {"bar_post_comment_reply", "bar_post_comment", "article_post_comment",
          "article_post_comment_reply"}},
        {"praise", praise},
        {"praiseAndTop", praise},
        {"notification",
         QString("bar_post_best bar_post_top bar_post_prize bar_post_comment_reply bar_post_comment welcome "
                 "book_friend report bar_host_refuse bar_host_pass book channelbook bookbar channel activity "
                 "subject other notice article_delete_by_manager article_delete user_grade_update "
                 "comment_delete article_post_comment article_post_comment_reply article_post_prize leafturn "
                 "firstbite pushcolumn system_push got_silver_bell pre_get_silver_bell channel_booklist "
                 "customer_subscription_media_update")
             .split(' ')},
    };
    return groups;
}
}

// A name that isn't in the map comes back as its own single type, so "bar" gives {"bar"} and the
// list isn't empty.
QStringList ZQHomeMsgHandler::msgTypes(const QString& group) { return messageGroups().value(group, {group}); }

QString ZQHomeMsgHandler::msgTypesStr(const QString& group) {
    QStringList tests;
    for (QString type : msgTypes(group))
        tests << QString("type ='%1'").arg(type.replace('\'', "''"));
    // The brackets keep the "or" together when a caller joins the condition to others with "and".
    return tests.size() == 1 ? tests.first() : '(' + tests.join(" or ") + ')';
}
