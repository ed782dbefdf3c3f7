/*
 * Describes a swipeable row whose labels, pictures and constraints are fields that setModel fills,
 * and whose two taps leave it as numbered events for others to act on.
 */
#pragma once

#include "app/ZQ50UI/Table/ZQ50SwipeTableViewCell.h"
#include "platform/ui/UIImageView.h"

class ZQFirstPageChannel;
class ZQFirstPageDigest;

// A followed channel's new article. Its model is a ZQFirstPageDigestList.
class HomeNotificationCell : public ZQ50SwipeTableViewCell {
    Q_OBJECT
    FIELD(Ref<UIView>, topContentView)
    FIELD(Ref<UILabel>, titleLabel)
    FIELD(Ref<UILabel>, cardTitleLabel)
    FIELD(Ref<UILabel>, remarkLabel)
    FIELD(Ref<UILabel>, dateLabel)
    FIELD(Ref<UILabel>, tagLabel)
    FIELD(Ref<NSLayoutConstraint>, tagWidth)
    FIELD(Ref<NSLayoutConstraint>, tagGap)
    FIELD(Ref<UIButton>, clickBadge)
    FIELD(Ref<UIImageView>, channelIcon)
    FIELD(Ref<UIImageView>, squarePicture)
    FIELD(Ref<UIImageView>, widePicture)
public:
    // notifyEvent passes just a number, and another cell class may use the same one, so a handler
    // has to look at the cell's type too, as FeedController does for its empty row.
    enum Event { Top = 1, More = 2 };

    void setModel(const QVariant& model) override;

    Q_SLOT void topTapped() { notifyEvent(Top); }
    Q_SLOT void moreTapped() { notifyEvent(More); }

private:
    void showChannel(const ZQFirstPageChannel& channel);
    void showDigest(const ZQFirstPageDigest& digest);
    void showClicks(qint64 clicks);
};
