#pragma once

#include "app/ZQ50API/Plan/PlanRecords.h"
#include "platform/ui/UIPageControl.h"
#include "platform/ui/components/MonthCalendar.h"

// A plan's calendar: the day on which it is to start is picked here, and a day of a running one to look at.
class TimeSettingView : public UIView, public MonthCalendarDelegate {
    Q_OBJECT
    FIELD(Ref<MonthCalendar>, calendarContentView)
    FIELD(Ref<UIPageControl>, pageControl)
    FIELD(Ref<UIView>, setbeginTimeView)
    FIELD(Ref<UILabel>, beginTimeLabel)
    FIELD(Ref<UILabel>, monthLabel)
    FIELD(Ref<UILabel>, dayLabel)
public:
    TimeSettingView();
    ~TimeSettingView() override;

    void setPlanDetailModel(const Ref<PlanDetail>& plan);
    void setIncomeClickDate(const QDate& date); // the day that the page shows
    const QDate& dateSelected() const { return selected; }

    Q_SIGNAL void dayChosen(const QDate& day); // of a running plan
    Q_SIGNAL void monthShown(const QDate& month);

    void prepareDayView(MonthCalendar*, CalendarDayView* day) override;
    void didTouchDayView(MonthCalendar*, CalendarDayView* day) override;
    void calendarDidLoadPage(MonthCalendar*) override;

private:
    void showStart();
    bool isRunning() const { return planDetailModel->status == PlanDetail::Reading; }
    bool isPlanDay(const QDate& day) const;
    bool mayChoose(const QDate& day) const;

    Ref<PlanDetail> planDetailModel;
    const QDate todayDate;
    QDate selected;
};
