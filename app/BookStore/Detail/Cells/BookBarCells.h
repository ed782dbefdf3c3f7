#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UILabel.h"

// The rows of a book's page that show its bar.

// Its model is a BarDetailModel.
class BookBarHeaderCell : public ZQ50BindableTableViewCell {
    Q_OBJECT
    FIELD(Ref<UIView>, flagView)
    FIELD(Ref<UIView>, postButton)
public:
    void setModel(const QVariant& model) override;
    Q_SLOT void sendCommit() { notifyEvent(0, postButton); }
};

// Its model is a BarDetailInfoModel; a tap on the number sends event 0.
class BookBarMemberCountCell : public ZQ50BindableTableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, memberLabel)
public:
    void awakeFromNib() override;
    void setModel(const QVariant& model) override;
};

// A bar without posts, or no bar at all.
class BookBarEmptyCell : public ZQ50BindableTableViewCell {
    Q_OBJECT
public:
    enum Event { Post, CreateBar };

    Q_SLOT void sendCommit() { notifyEvent(Post); }
    Q_SLOT void createBar() { notifyEvent(CreateBar); }
};
