#pragma once

#include "platform/ui/UIButton.h"

// Says whether an activity is still to come, runs or has ended.
class ActivityStatusButton : public UIButton {
    Q_OBJECT
public:
    ActivityStatusButton();

    qint64 activityStatus() const { return status; }
    void setActivityStatus(qint64 status); // an Activitylist::Status; any other says nothing

private:
    qint64 status = 0;
};
