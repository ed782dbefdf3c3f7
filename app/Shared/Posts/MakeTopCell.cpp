/*
 * Puts a pinned post into one line with its marks. The mark of a best post follows the post's
 * deeds, so it can change while the cell is shown.
 */
#include "app/Shared/Posts/MakeTopCell.h"

#include "app/ZQ50API/Post/PostRecords.h"
#include "platform/core/Classes.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(MakeTopCell)

namespace {
QString pinnedText(const BarPostListModel& post) {
    // Title, then content, then a stock phrase, so the line is never empty: a vote with neither
    // reads "［投票］快快来参与投票吧".
    if (!post.title.isEmpty()) return post.title;
    if (!post.content.isEmpty()) return post.content;
    return post.isVote() ? "快快来参与投票吧" : "美图贴一枚";
}
}

void MakeTopCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto post = refIn<BarPostListModel>(model);
    if (!post) return;
    topPostLabel->setText((post->isVote() ? "［投票］" : "") + pinnedText(*post));
    setCollapsed(voteView.get(), !post->isVote());
    lineView->setHidden(post->isShowLineView);
    // A reused cell must let go of its former post, or that post's changes would show here.
    following.cancel();
    following = post->deeds->follow(this, [this](const Deeds& deeds) {
        wonderfulImageView->setImage(deeds.isWonderful() ? UIImage::imageNamed("makeMarrow") : UIImage());
        setCollapsed(wonderfulImageView.get(), !deeds.isWonderful());
    });
}

#include "moc_MakeTopCell.cpp"
