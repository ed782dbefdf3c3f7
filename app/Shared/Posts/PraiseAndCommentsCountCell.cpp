/*
 * Words a post's counts and shows them in a row that follows the post's deeds. The page's header
 * uses the same three functions, so a change of wording here reaches both.
 */
#include "app/Shared/Posts/PraiseAndCommentsCountCell.h"

#include "app/ZQ50API/Post/PostRecords.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"

REGISTER_CLASS(PraiseAndCommentsCountCell)

QString PostCounts::praise(qint64 count) { return "赞：" + ZQ50Formater::stringFromRoundingNumber(count); }
QString PostCounts::comments(qint64 count) {
    return "评论：" + ZQ50Formater::stringFromRoundingNumber(count);
}
QString PostCounts::views(qint64 count) { return "阅读：" + ZQ50Formater::stringFromRoundingNumber(count); }

void PraiseAndCommentsCountCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto post = refIn<BarPostListModel>(model);
    // Another kind of model leaves the labels and the subscription as they were.
    if (!post) return;
    // Without this, a reused row could be overwritten by the counts of its former post.
    following.cancel();
    following = post->deeds->follow(this, [this](const Deeds& deeds) {
        praiseLable->setText(PostCounts::praise(deeds.praiseCount()));
        commentLabel->setText(PostCounts::comments(deeds.commentCount()));
        viewsLabel->setText(PostCounts::views(deeds.readCount()));
    });
}

#include "moc_PraiseAndCommentsCountCell.cpp"
