/*
 * Declares the row types that a channel's page names when it builds its rows. They take their data
 * through setModel, and a tap on the follow button travels the other way, as an event that the
 * page's controller handles.
 */
#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

// The top of a channel's page. Its model is a ChannelDetailRequest.
class ChannelHeaderCell : public ZQ50BindableTableViewCell {
    Q_OBJECT
    FIELD(Ref<UIButton>, followButton)
public:
    // The controller compares the event's number with this value.
    enum Event { FollowTapped };

    void setModel(const QVariant& model) override;

private:
    // Changes nothing in the cell: the button's look follows isSub at the next setModel.
    Q_SLOT void follow() { notifyEvent(FollowTapped); }
};

// A ChannelBookList with its first covers.
class ChannelBookListCell : public ZQ50BindableTableViewCell {
    Q_OBJECT
    FIELD(QList<Ref<UIImageView>>, covers)
    FIELD(Ref<UILabel>, countLabel)
public:
    void setModel(const QVariant& model) override;
};

// A ChannelArticle.
class ChannelArticleCell : public ZQ50BindableTableViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, pictureView)
    FIELD(Ref<UILabel>, guideLabel)
    FIELD(Ref<UILabel>, factsLabel)
public:
    void setModel(const QVariant& model) override;

private:
    // Lasts from one setModel to the next, which replaces it.
    Subscription following;
};
