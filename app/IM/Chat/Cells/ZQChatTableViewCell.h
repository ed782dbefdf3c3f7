/*
 * A chat row that is either text in a bubble or the picture of a face without one. sizeOfContent
 * serves both the height and the bubble's width, so the two can't disagree.
 */
#pragma once

#include "app/IM/Chat/Cells/ZQChatCell.h"

// A written message, or a face.
class ZQChatTableViewCell : public ZQChatBubbleCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, contentLabel)
    FIELD(Ref<UIImageView>, iconImage)
    FIELD(Ref<NSLayoutConstraint>, iconLeft)
    FIELD(Ref<NSLayoutConstraint>, indicatorLeft)
    FIELD(Ref<NSLayoutConstraint>, failedLeft)
public:
    static double cellHeightForModel(const ZQChatTextModel& row, const QString& preModelTime);

private:
    void show(const ZQChatTextModel& row) override;
    static QSizeF sizeOfContent(const ZQChatTextModel& row);
};
