#pragma once

#include "app/Home/Messages/HomeMessageCell.h"

// A reply or a praise: who, what, and to which of the user's writings.
class ZQHomeReplyMeCell : public HomeMessageCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, itemLabel)
    FIELD(Ref<UILabel>, sourceLabel)
public:
    enum { Person = 1 };

    Q_SLOT void personTapped() { notifyEvent(Person); }

private:
    void showMessage(const ZQHomeMsgDBModel& message) override;
};
