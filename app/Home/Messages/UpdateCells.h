#pragma once

#include "app/Home/Messages/HomeMessageCell.h"

// A bar with the number of its updates.
class ZQHomeBookBarListCell : public HomeMessageCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, numberLabel)
    FIELD(Ref<NSLayoutConstraint>, numberLabelWidthConstraint)
private:
    void showMessage(const ZQHomeMsgDBModel& message) override;
};

// A followed channel's book list.
class ZQBookListUpdateCell : public HomeMessageCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, contentImage)
    FIELD(Ref<UIImageView>, channelImage)
    FIELD(Ref<UILabel>, channelTitleLabel)
public:
    enum { DeleteUpdate = 1 };

    void didTriggerRightUtilityButton(int) override { notifyEvent(DeleteUpdate); }

private:
    void showMessage(const ZQHomeMsgDBModel& message) override;
};

// A followed serial, with a dot until it is opened.
class ZQHomeZhuiListCell : public HomeMessageCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, bookNameLabel)
    FIELD(Ref<UILabel>, authorLabel)
    FIELD(Ref<UILabel>, numberLabel)
private:
    void showMessage(const ZQHomeMsgDBModel& message) override;
};
