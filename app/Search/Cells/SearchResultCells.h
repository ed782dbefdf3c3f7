/*
 * Declares the cells for results that are not books. Two small hierarchies save repetition: bar
 * and channel cells add a count and an owner to a common base, and the article cell with a picture
 * builds on the one without. Each override calls up the chain, so a subclass fills just what it
 * adds.
 */
#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

// The picture, name and description of a SearchChannelList or a SearchBarList.
class SearchChannelBarCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, coverImageView)
    FIELD(Ref<UILabel>, nameLabel)
    FIELD(Ref<UILabel>, descriptionLabel)
public:
    void setModel(const QVariant& model) override;
};

// Adds member count and owner from a SearchBarList; for another record these two labels stay
// unchanged.
class SearchBarCell : public SearchChannelBarCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, barMemberCount)
    FIELD(Ref<UILabel>, barOwner)
public:
    void setModel(const QVariant& model) override;
};

// Adds subscriber count and owner's name from a SearchChannelList.
class SearchChannelCell : public SearchChannelBarCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, subscribeCount)
    FIELD(Ref<UILabel>, channelOwner)
public:
    void setModel(const QVariant& model) override;
};

// A SearchDigestList.
class SearchArticleWithNoImageCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, articleTitleLabel)
    FIELD(Ref<UILabel>, articleDescription)
    FIELD(Ref<UILabel>, timeLabel)
    FIELD(Ref<UILabel>, fromLabel)
public:
    void setModel(const QVariant& model) override;
};

// Needs a SearchDigestList too, and takes its digestPic.
class SearchArticleWithImageCell : public SearchArticleWithNoImageCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, articleImageView)
public:
    void setModel(const QVariant& model) override;
};

// Any record's moreRelate.
class MoreRelateCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UIButton>, moreRelateButton)
public:
    void setModel(const QVariant& model) override;
};
