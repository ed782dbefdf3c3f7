#include "app/Shared/Feed/FeedCellViews.h"

#include "app/ZQ50UI/Widgets/CountButton.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"

REGISTER_CLASS(FeedAuthorView)
REGISTER_CLASS(FeedCountersView)

void FeedAuthorView::showAuthor(const QString& name, const QString& avatar, bool ownsChannel) {
    titleLabel->setText(name);
    typeImage->setImageWithURL(avatar, UIImage::imageNamed("avatar_64x64"));
    VImage->setHidden(!ownsChannel);
}

void FeedAuthorView::showSource(const QString& title, Source kind) {
    static const QColor colors[] = {{160, 209, 65}, {96, 189, 242}, {246, 142, 20}};
    sourceBtn->setTitle(title);
    sourceBtn->UIView::setBackgroundColor(colors[kind]);
    sourceBtn->setHidden(title.isEmpty());
}

void FeedCountersView::showCounts(qint64 views, qint64 comments) {
    showCount(*scanButton, *scanButtonWCons, views, 25);
    showCount(*commentButton, *commentButtonWCons, comments, 20);
}

void FeedCountersView::showPraise(qint64 count, bool isPraised) {
    showCount(*praiseButton, *praiseButtonWCons, count, 20);
    praiseButton->setSelected(isPraised);
}

void FeedCountersView::followPraise(Object& record, const QString& countKey) {
    for (Subscription& observation : std::exchange(observations, {}))
        observation.cancel();
    for (const QString& key : {countKey, QString("isPraise")})
        observations << observe(&record, key, this,
                                [this, countKey, shown = QPointer(&record)](const QVariant&) {
                                    if (shown)
                                        showPraise(shown->valueForKey(countKey).toLongLong(),
                                                   shown->valueForKey("isPraise").toBool());
                                });
}

void FeedCountersView::celebratePraise() {
    praiseButton->generateBubbleWithImage(UIImage::imageNamed("faxian_like_pink"));
}

#include "moc_FeedCellViews.cpp"
