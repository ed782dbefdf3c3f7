#pragma once

#include "app/IM/Chat/Cells/ZQChatCell.h"

// A book, a post or anything else that was shared into the chat.
class ZQChatShareTableViewCell : public ZQChatBubbleCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, titleLabel)
    FIELD(Ref<UILabel>, descLabel)
    FIELD(Ref<UIImageView>, shareImage)
public:
    static double cellHeightForModel(const ZQChatTextModel& row, const QString& preModelTime);

    Q_SLOT void tapBubble() { notifyEvent(BubbleTapped); }
    Q_SLOT void tapPicture(); // one from a book opens itself, others what was shared

private:
    void show(const ZQChatTextModel& row) override;
    static double contentWidth() { return std::floor(0.624 * screenWidth()) - 20; }
};
