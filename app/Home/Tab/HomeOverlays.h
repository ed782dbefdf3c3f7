#pragma once

#include "app/Links/WebPage.h"
#include "app/ZQ50UI/Widgets/ZQXibView.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

class UIScrollView;
class ZQActivityInfo;

// What lies over the home tab's list.

// Says how many articles are new.
class HomeHasNewMsgNotifView : public ZQXibView {
    Q_OBJECT
    FIELD(Ref<UILabel>, label)
public:
    HomeHasNewMsgNotifView() { loadView(); }

    qint64 msgNumber() const { return number; }
    void setMsgNumber(qint64 count);

private:
    qint64 number = 0;
};

// The seller's current activity, at the screen's edge. It slides aside while the list is scrolled down.
class HomeActivityBanner : public UIImageView {
    Q_OBJECT
    FIELD(Ref<NSLayoutConstraint>, trailingConstraint)
public:
    HomeActivityBanner();

    void showActivity(const ZQActivityInfo& activity);
    void followList(const UIScrollView& list); // at every scroll
    bool isAside() const { return aside; }

private:
    void setAside(bool isAside);

    WebLink activityPage;
    double lastPositionY = 0;
    bool aside = false;
};

// Points out the message entries, unless it has done so before.
void showHomeGuide(UIView& window);
