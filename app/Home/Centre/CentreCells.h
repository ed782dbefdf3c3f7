#pragma once

#include "app/Home/Messages/HomeMessageCell.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"

class ZQChatTextModel;

// A list of messages. Its model is a map of "title", "icon", "description" and "count".
class ZQHomeNotificationCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, coverImage)
    FIELD(Ref<UILabel>, titleLabel)
    FIELD(Ref<UILabel>, descLabel)
    FIELD(Ref<UILabel>, numberLabel)
public:
    void setModel(const QVariant& model) override;
};

// A conversation, by its last ZQChatTextModel; or a stored message.
class ZQHomeNotificationChatCell : public HomeMessageCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, numberLabel)
    FIELD(Ref<UIImageView>, isVImageview)
public:
    static QString previewOf(const ZQChatTextModel& last);

    void setModel(const QVariant& model) override;

private:
    void showMessage(const ZQHomeMsgDBModel& message) override;
};
