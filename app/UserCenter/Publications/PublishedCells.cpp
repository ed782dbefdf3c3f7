/*
 * Fills the cells of published posts and articles from their models. Both hand the model to
 * ListedItemCell first and then show their own texts, pictures and date; a model of another type
 * leaves the cell as it was.
 */
#include "app/UserCenter/Publications/PublishedCells.h"

#include "app/Shared/Votes/VoteStatus.h"
#include "app/ZQ50API/People/Publications.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(PostPublishCell_Base)
REGISTER_CLASS(ArticlePublishCell_Base)

void PostPublishCell_Base::awakeFromNib() {
    ListedItemCell::awakeFromNib();
    sendOnTap(fromView.get(), Bar);
}

void PostPublishCell_Base::setModel(const QVariant& model) {
    const auto post = refIn<PublishPostModel>(model);
    if (!post) return;
    ListedItemCell::setModel(model);
    showTexts(post->title, post->remark);
    showBodyOfPost(*post, post->createDateLong);
    // A reused cell may still follow the votes of its former post, whose counts would land in this
    // label. The old subscription therefore ends even when this layout has no vote label.
    votes.cancel();
    if (lblTotalVoteCount)
        votes = followVoteCount(post->voteInfo, this,
                                [this](const QString& count) { lblTotalVoteCount->setText(count); });
}

void ArticlePublishCell_Base::setModel(const QVariant& model) {
    const auto article = refIn<PublishArticleModel>(model);
    if (!article) return;
    ListedItemCell::setModel(model);
    showTexts(article->title, article->remark);
    showPictures({article->pic1Path});
    lblPublishDate->setText(listedDateText(article->createDateLong));
}

#include "moc_PublishedCells.cpp"
