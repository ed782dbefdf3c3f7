#pragma once

#include "platform/ui/UILabel.h"
#include "platform/ui/UIScrollView.h"

#include <QDate>

class MonthCalendar;

// A day's number, with a circle behind it that is clear until it is given a look.
class CalendarDayView : public UIView {
    Q_OBJECT
public:
    CalendarDayView(const QDate& date, const QRectF& frame);

    const QDate date;
    const Ref<UIView> circleView = make<UIView>();
    const Ref<UILabel> textLabel = make<UILabel>();
};

class MonthCalendarDelegate {
public:
    virtual ~MonthCalendarDelegate() = default;
    virtual void prepareDayView(MonthCalendar*, CalendarDayView*) = 0;
    virtual void didTouchDayView(MonthCalendar*, CalendarDayView*) {}
    virtual void calendarDidLoadPage(MonthCalendar*) {} // another month has come to rest
};

// Months side by side, one a page, each with only its own days below the names of the week's days. Days are
// those of the calendar, without a time of day or a zone; a month is named by any of its days.
class MonthCalendar : public UIView, public UIScrollViewDelegate {
    Q_OBJECT
    FIELD(QColor, weekDayColor)
public:
    MonthCalendar();

    Weak<MonthCalendarDelegate> delegate;
    Qt::DayOfWeek firstWeekday = Qt::Sunday;

    void setMonths(const QDate& first, int count);
    QDate month() const { return firstMonth.addMonths(page); } // the first day of the one shown
    int currentPage() const { return page; }
    void showMonth(const QDate& date, bool animated = false); // or the nearest one that there is
    void reload();                                            // every day is prepared anew

    void layoutSubviews() override;
    void scrollViewDidEndDecelerating(UIScrollView*) override { takeRestingPage(); }
    void scrollViewDidEndDragging(UIScrollView*, bool willDecelerate) override;
    void scrollViewDidEndScrollingAnimation(UIScrollView*) override { takeRestingPage(); }

private:
    void takeRestingPage();
    void turnTo(int number);
    void buildPagesInReach();
    Ref<UIView> makePage(int number);
    void addWeekDays(UIView& view) const;

    const Ref<UIScrollView> pager = make<UIScrollView>();
    QMap<int, Ref<UIView>> pages; // the one shown and its neighbours
    QDate firstMonth;
    int monthCount = 0;
    int page = 0;
};
