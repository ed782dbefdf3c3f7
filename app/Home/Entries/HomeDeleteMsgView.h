#pragma once

#include "platform/ui/NSIndexPath.h"
#include "platform/ui/UIView.h"

// "删除本条记录" over a row of the home feed, which places it and watches for the tap.
class HomeDeleteMsgView : public UIView {
    Q_OBJECT
public:
    HomeDeleteMsgView(); // 134 by 40

    NSIndexPath indexPath;
};
