#pragma once

#include "app/Shared/Books/ZQCloudShelfBookCell.h"

// A book of the monthly subscription, with its channel and a button that returns it.
class ZQCloudMonthlyPaymentShelfBookCell : public ZQCloudShelfBookCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, channelName)
    FIELD(QString, channelId)
    FIELD(QString, mediaId)
public:
    static inline const QString identifier = "ZQCloudMonthlyPaymentShelfBookCell";

    Q_SLOT void returnBookButtonClicked();
    Q_SLOT void channelClicked();

    bool pointInside(const QPointF& point, const UIEvent*) const override { return bounds().contains(point); }
};
