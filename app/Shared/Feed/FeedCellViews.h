#pragma once

#include "app/ZQ50API/Deeds.h"
#include "app/ZQ50UI/Motion/ZQBubbleButton.h"
#include "app/ZQ50UI/Widgets/SmallWidgets.h"
#include "app/ZQ50UI/Widgets/ZQXibView.h"

// The first line of every feed row: who wrote it, and where.
class FeedAuthorView : public ZQXibView {
    Q_OBJECT
    FIELD(Ref<UIImageView>, typeImage) // the avatar
    FIELD(Ref<UIImageView>, VImage)
    FIELD(Ref<UIView>, typeActionImage) // takes the taps on avatar and name
    FIELD(Ref<UILabel>, titleLabel)
    FIELD(Ref<ZQIntrinsicButton>, sourceBtn)
public:
    enum Source { Bar, Channel, Guide };

    FeedAuthorView() { loadView(); }
    void showAuthor(const QString& name, const QString& avatar, bool ownsChannel);
    void showSource(const QString& title, Source kind); // none without a title
};

// The last line: how often it was read, commented and praised.
class FeedCountersView : public ZQXibView {
    Q_OBJECT
    FIELD(Ref<ZQBubbleButton>, scanButton)
    FIELD(Ref<ZQBubbleButton>, commentButton)
    FIELD(Ref<ZQBubbleButton>, praiseButton)
    FIELD(Ref<NSLayoutConstraint>, scanButtonWCons)
    FIELD(Ref<NSLayoutConstraint>, commentButtonWCons)
    FIELD(Ref<NSLayoutConstraint>, praiseButtonWCons)
public:
    FeedCountersView() { loadView(); }
    void showCounts(Deeds& deeds); // it follows them
    void celebratePraise();

private:
    Subscription following;
};
