/*
 * Fills the first and the last line of a feed row. The author line is written once for each call,
 * whereas the counters subscribe to the Deeds they are given and are redrawn when those change.
 */
#include "app/Shared/Feed/FeedCellViews.h"

#include "app/ZQ50UI/Widgets/CountButton.h"
#include "app/ZQFramework/Category/ShownName.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(FeedAuthorView)
REGISTER_CLASS(FeedCountersView)

void FeedAuthorView::showAuthor(const QString& name, const QString& avatar, bool ownsChannel) {
    titleLabel->setText(shownName(name));
    typeImage->setImageWithURL(avatar, UIImage::imageNamed("avatar_64x64"));
    VImage->setHidden(!ownsChannel);
}

void FeedAuthorView::showSource(const QString& title, Source kind) {
    // Indexed by Source, so the order has to match Bar, Channel, Guide, and a new kind needs its
    // own colour.
    static const QColor colors[] = {{160, 209, 65}, {96, 189, 242}, {246, 142, 20}};
    sourceBtn->setTitle(title);
    sourceBtn->UIView::setBackgroundColor(colors[kind]);
    sourceBtn->setHidden(title.isEmpty());
}

void FeedCountersView::showCounts(Deeds& deeds) {
    // A reused row would otherwise still get the counts of the item it showed before.
    following.cancel();
    following = deeds.follow(this, [this](const Deeds& now) {
        showCount(*scanButton, *scanButtonWCons, now.readCount(), 25);
        showCount(*commentButton, *commentButtonWCons, now.commentCount(), 20);
        showCount(*praiseButton, *praiseButtonWCons, now.praiseCount(), 20);
        praiseButton->setSelected(now.isPraise());
    });
}

void FeedCountersView::celebratePraise() {
    praiseButton->generateBubbleWithImage(UIImage::imageNamed("faxian_like_pink"));
}

#include "moc_FeedCellViews.cpp"
