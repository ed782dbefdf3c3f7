#pragma once

#include "app/Services/Messages/Store/ZQChatTextModel.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UIActivityIndicatorView.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

class ZQChatAvatarActionDelegate {
public:
    virtual ~ZQChatAvatarActionDelegate() = default;
    virtual void openOtherCenter(const ZQChatTextModel& row) = 0;
};

// A row of the chat, below its time unless it follows the one before closely.
class ZQChatCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, timeLabel)
    FIELD(Ref<UIView>, timeBGImage)
public:
    enum Event { BubbleTapped, GiftTapped, AvatarTapped, ResendTapped };

    void setCellWithModel(const Ref<ZQChatTextModel>& row, const QString& preModelTime);
    const Ref<ZQChatTextModel>& row() const { return row_; }
    Weak<ZQChatAvatarActionDelegate> delegate;

    void awakeFromNib() override;

protected:
    virtual void show(const ZQChatTextModel& row) = 0;

    static bool showsTime(const ZQChatTextModel& row, const QString& preModelTime);
    static QSizeF sizeOfText(const QString& text, double width);
    static double screenWidth();

private:
    Ref<ZQChatTextModel> row_;
};

// One that somebody says: with an avatar and a bubble, on the right when it is the user. Beside one's own
// stands how its sending goes.
class ZQChatBubbleCell : public ZQChatCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, avatarImageView)
    FIELD(Ref<UIImageView>, bgImageView)
    FIELD(Ref<UIActivityIndicatorView>, indicatorView)
    FIELD(Ref<UIButton>, failedBtn)
    FIELD(Ref<NSLayoutConstraint>, avatarLeft)
    FIELD(Ref<NSLayoutConstraint>, bubbleLeft)
    FIELD(Ref<NSLayoutConstraint>, bubbleWidth)
    FIELD(Ref<NSLayoutConstraint>, contentLeft) // in the bubble, whose tail takes room on one side
public:
    Q_SLOT void tapAvatar() { notifyEvent(AvatarTapped); }
    Q_SLOT void resend() { notifyEvent(ResendTapped); }

protected:
    static constexpr double timeLineHeight = 35;

    static UIImage speechBubble(bool isSelf);
    void showSpeaker(const ZQChatTextModel& row, const UIImage& bubble, double width);
};
