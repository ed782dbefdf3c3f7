/*
 * Two kinds of chat row about gifts: the gift itself, a bubble with a speaker that reports a tap,
 * and the note that it was taken, which has neither. Heights are static, as a list needs them
 * before it has a cell, and setCellWithModel fills a cell through show.
 */
#pragma once

#include "app/IM/Chat/Cells/ZQChatCell.h"

// A gift of books, on either side.
class ZQSendBookCellRight : public ZQChatBubbleCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, indicatorLabel)
    FIELD(Ref<UILabel>, lookLabel)
    FIELD(Ref<UILabel>, descLabel)
    FIELD(Ref<UIImageView>, descImageView)
public:
    static double cellHeightForModel(const ZQChatTextModel& row, const QString& preModelTime);

    Q_SLOT void tapBubble() { notifyEvent(GiftTapped); }

private:
    void show(const ZQChatTextModel& row) override;
};

// The note that books of a gift were taken.
class ZQReceiveBookCell : public ZQChatCell {
    Q_OBJECT
    FIELD(Ref<UIView>, contentBGView)
    FIELD(Ref<UILabel>, descLabel)
    FIELD(Ref<UILabel>, typeDescLabel)
    FIELD(Ref<UIImageView>, descImageView)
public:
    static double cellHeightForModel(const ZQChatTextModel& row, const QString& preModelTime);

private:
    void show(const ZQChatTextModel& row) override;
};
