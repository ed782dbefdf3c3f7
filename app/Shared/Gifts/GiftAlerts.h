#pragma once

#include "app/ZQ50UI/Popup/AlertContentView.h"

// The positions in the layout file AlertInfoContentView.
namespace GiftAlert {
enum { Packet = 8, CannotReceive, Received, NoBooksLeft };
}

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

// Its model is a map with "title" and "hasBooksCanReceive".
class ZQReceiveBookSuccessView : public AlertContentView {
    Q_OBJECT
    FIELD(Ref<UILabel>, textLabel)
public:
    void setModel(const QVariant& model) override;
};

// Its model says whether other books can still be taken.
class ZQNoBooksLeftView : public AlertContentView {
    Q_OBJECT
public:
    void setModel(const QVariant& model) override;
};
