#pragma once

#include "app/IM/Chat/Cells/ZQChatCell.h"
#include "platform/ui/UIActivityIndicatorView.h"
#include "platform/ui/UIButton.h"

// A written message, or a face; beside one's own stands how its sending goes.
class ZQChatTableViewCell : public ZQChatBubbleCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, contentLabel)
    FIELD(Ref<UIImageView>, iconImage)
    FIELD(Ref<UIActivityIndicatorView>, indicatorView)
    FIELD(Ref<UIButton>, failedBtn)
    FIELD(Ref<NSLayoutConstraint>, iconLeft)
    FIELD(Ref<NSLayoutConstraint>, indicatorLeft)
    FIELD(Ref<NSLayoutConstraint>, failedLeft)
public:
    static double cellHeightForModel(const ZQChatTextModel& row, const QString& preModelTime);

    Q_SLOT void resend() { notifyEvent(ResendTapped); }

private:
    void show(const ZQChatTextModel& row) override;
    void showSendStatus(int status);
    static QSizeF sizeOfContent(const ZQChatTextModel& row);
};
