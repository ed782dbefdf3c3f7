/*
 * Fills a row that tells of a reply or a praise. The message's type picks both the caption and the
 * key under which its content keeps the answered item, and that item's targetSource gives the name
 * of the place it stands in.
 */
#include "app/Home/Messages/ZQHomeReplyMeCell.h"

#include "app/Links/Columns.h"
#include "app/Services/Messages/Store/MessageFormat.h"
#include "app/ZQ50API/Comment/CommentRecords.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQHomeReplyMeCell)

namespace {
struct AnsweredItem {
    QString caption;
    QString key; // of the content's object that knows where it stands
};

AnsweredItem answeredItemOf(const QString& type) {
    if (type == "bar_post_best" || type == "bar_post_top" || type == "bar_post_prize")
        return {"我的贴子：", "praiseVo"};
    if (type == "article_post_prize") return {"我的文章：", "praiseVo"};
    if (type == "bar_post_comment") return {"我的贴子：", "commentVo"};
    if (type == "article_post_comment") return {"我的文章：", "commentVo"};
    // Holds for posts and articles alike: "bar_post_comment_reply" and
    // "article_post_comment_reply" both end this way.
    if (type.endsWith("_post_comment_reply")) return {"我的评论：", "replyCommentVo"};
    return {};
}

QString placeName(TargetSource::Kind source) {
    // Only a null name goes on to the fallbacks below, where a source that is neither
    // ChannelArticle nor BookGuide is called "书吧".
    if (const QString column = columnName(source); !column.isNull()) return column;
    return source == TargetSource::ChannelArticle ? "频道"
           : source == TargetSource::BookGuide    ? "攻略"
                                                  : "书吧";
}
}

void ZQHomeReplyMeCell::showMessage(const ZQHomeMsgDBModel& message) {
    const AnsweredItem item = answeredItemOf(message.type);
    // Two steps into the content: for "article_post_prize" it is the object under "praiseVo". If
    // that has no targetSource, toInt below gives 0 and the place is named for Kind(0).
    const QVariantMap about =
        MessageFormat::objectOf(MessageFormat::objectOf(message.content).value(item.key));
    // A type that answeredItemOf doesn't know has no caption, and then the subtitle is left out
    // with it.
    itemLabel->setText(item.caption.isEmpty() ? "" : item.caption + message.subTitle);
    sourceLabel->setText("来自:" + placeName(TargetSource::Kind(about["targetSource"].toInt())));
    showCover(message.picUrl, "avatar_120x120");
}

#include "moc_ZQHomeReplyMeCell.cpp"
