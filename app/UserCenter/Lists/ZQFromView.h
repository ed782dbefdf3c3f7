#pragma once

#include "app/ZQ50UI/Widgets/ZQXibView.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

// The strip of a row that tells where a post or an article stands, and a date. Its cell fills it.
class ZQFromView : public ZQXibView {
    Q_OBJECT
    FIELD(Ref<UIImageView>, imgFromIcon)
    FIELD(Ref<UILabel>, lblFrom)
    FIELD(Ref<UILabel>, lblDate)

public:
    ZQFromView() { loadView(); }
};

QString listedDateText(quint64 millisecondsSince1970);
