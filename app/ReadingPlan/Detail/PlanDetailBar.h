#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UILabel.h"

// The navigation bar of a plan's page: clear over the picture and light over the rows, with other items while
// the calendar is open; and the bubble that points at the calendar's button until it has been followed once.
class PlanDetailBar : public Object {
    Q_OBJECT
public:
    explicit PlanDetailBar(ZQViewController& page);

    void showPlanItems(bool withActions);
    void showCalendarItems(bool withConfirm);
    void showMonth(const QDate& month);
    void followScrolling(double offset);
    bool isOpaque() const { return opaque; }
    UIView* menuButton() const { return menu.get(); }

    void showSetbeginTimeGuideView();
    void removeGuideView();

    Q_SIGNAL void menuTapped();
    Q_SIGNAL void calendarTapped();
    Q_SIGNAL void calendarClosed();
    Q_SIGNAL void confirmTapped();

private:
    ZQViewController& page;
    const Ref<UILabel> title;
    const Ref<UILabel> monthLabel = make<UILabel>(QRectF(0, 0, 110, 16));
    const Ref<UIButton> back;
    const Ref<UIButton> calendar;
    const Ref<UIButton> menu;
    Ref<UIView> guideImageView;
    bool opaque = false;
};
