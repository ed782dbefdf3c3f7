#pragma once

#include "app/ZQ50UI/Popup/AlertContentView.h"

// A closed packet; its model is a ZQMediaPacketStausRequest. The left button opens it, the right one closes.
class ZQMediaPacketView : public AlertContentView {
    Q_OBJECT
    FIELD(Ref<UIImageView>, headImgView)
    FIELD(Ref<UILabel>, textLabel)
    FIELD(Ref<UILabel>, detailTextLabel)
    FIELD(Ref<UILabel>, countLabel)
public:
    void setModel(const QVariant& model) override;
};

// Its model is its title.
class ZQReceiveBookSuccessView : public AlertContentView {
    Q_OBJECT
    FIELD(Ref<UILabel>, textLabel)
public:
    void setModel(const QVariant& model) override;
};
