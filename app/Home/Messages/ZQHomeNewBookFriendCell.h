/*
 * Declares the row for a new friend, which reports a tap on the follow button as an event and
 * leaves the change itself to its receiver.
 */
#pragma once

#include "app/Home/Messages/HomeMessageCell.h"

// Its model is a DBBookFriendModel.
class ZQHomeNewBookFriendCell : public HomeMessageCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, avatarImage)
    FIELD(Ref<UILabel>, nameLabel)
    FIELD(Ref<UIImageView>, sexImageView)
    FIELD(Ref<UIImageView>, isVImageView)
    FIELD(Ref<UIButton>, statusBtn)
    FIELD(Ref<UILabel>, statusLabel)
public:
    // Differs from the inherited Delete, 0, which the swipe still sends.
    enum { Relationship = 1 };

    void setModel(const QVariant& model) override;

    Q_SLOT void statusTapped() { notifyEvent(Relationship); }

private:
    void showRelationship(const QString& relationship);
};
