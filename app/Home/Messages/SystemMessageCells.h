/*
 * Declares the cards for system messages, which get their texts from HomeMessageCell and differ in
 * the picture and its placeholder, or in having text alone.
 */
#pragma once

#include "app/Home/Messages/HomeMessageCell.h"

// The cards of the system messages; ZQHomeBellBusiness chooses among them.

class ZQHomePushImageDownCell : public HomeMessageCell {
    Q_OBJECT
    void showMessage(const ZQHomeMsgDBModel& message) override { showCover(message.picUrl, "ba710*530"); }
};

class ZQHomePushImageRightCell : public HomeMessageCell {
    Q_OBJECT
    void showMessage(const ZQHomeMsgDBModel& message) override { showCover(message.picUrl, "pindao150*150"); }
};

// Its placeholder depends on the message's type, unlike that of the two cards above.
class ZQHomePushImageEqualWHCell : public HomeMessageCell {
    Q_OBJECT
    void showMessage(const ZQHomeMsgDBModel& message) override;
};

// Only text.
class ZQHomePushActivityCell : public HomeMessageCell {
    Q_OBJECT
    void showMessage(const ZQHomeMsgDBModel& message) override;
};
