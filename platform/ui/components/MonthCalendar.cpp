#include "platform/ui/components/MonthCalendar.h"

#include "platform/core/Classes.h"
#include "platform/ui/Look.h"
#include "platform/ui/UITapGestureRecognizer.h"
#include "platform/ui/input/TapStop.h"

REGISTER_CLASS(MonthCalendar)

namespace {
constexpr int daysOfWeek = 7;
constexpr int mostWeeksOfMonth = 6;
constexpr double weekDaysHeight = 22;
}

CalendarDayView::CalendarDayView(const QDate& date, const QRectF& frame) : UIView(frame), date(date) {
    const double side = std::min(frame.width(), frame.height()) - 2;
    circleView->setFrame({0, 0, side, side});
    circleView->setCenter(bounds().center());
    circleView->setCornerRadius(side / 2);
    textLabel->setFrame(bounds());
    textLabel->setText(date.toString("dd"));
    textLabel->setFont(UIFont::systemFontOfSize(Look::detailSize));
    textLabel->setTextAlignment(NSTextAlignment::Center);
    accessibilityLabel = date.toString("M月d日");
    addSubview(circleView);
    addSubview(textLabel);
}

MonthCalendar::MonthCalendar() {
    weekDayColor = Look::secondary();
    pager->setPagingEnabled(true);
    pager->showsHorizontalScrollIndicator = false;
    pager->setDelegate(this);
    setTurnedByArrows(*pager);
    addSubview(pager);
}

void MonthCalendar::setMonths(const QDate& first, int count) {
    firstMonth = QDate(first.year(), first.month(), 1);
    monthCount = count;
    page = 0;
    pager->setFrame({}); // the next layout begins anew
    setNeedsLayout();
}

void MonthCalendar::layoutSubviews() {
    UIView::layoutSubviews();
    if (pager->size() == size()) return;
    pager->setFrame(bounds());
    pager->setContentSize({monthCount * width(), height()});
    pager->setContentOffset({page * width(), 0});
    for (const Ref<UIView>& view : std::exchange(pages, {}))
        view->removeFromSuperview();
    buildPagesInReach();
}

void MonthCalendar::showMonth(const QDate& date, bool animated) {
    const int months = (date.year() - firstMonth.year()) * 12 + date.month() - firstMonth.month();
    const int number = std::clamp(months, 0, std::max(monthCount - 1, 0));
    pager->setContentOffset({number * pager->width(), 0}, animated);
    if (!animated) turnTo(number);
}

void MonthCalendar::scrollViewDidEndDragging(UIScrollView*, bool willDecelerate) {
    if (!willDecelerate) takeRestingPage();
}

void MonthCalendar::takeRestingPage() {
    turnTo(std::clamp(qRound(pager->contentOffset().x() / width()), 0, monthCount - 1));
}

void MonthCalendar::turnTo(int number) {
    if (std::exchange(page, number) == number) return;
    buildPagesInReach();
    if (delegate) delegate->calendarDidLoadPage(this);
}

void MonthCalendar::buildPagesInReach() {
    if (pager->size().isEmpty()) return;
    for (int number = std::max(page - 2, 0); number <= std::min(page + 2, monthCount - 1); ++number)
        if (!pages.contains(number)) pager->addSubview(pages[number] = makePage(number));
    reload();
}

Ref<UIView> MonthCalendar::makePage(int number) {
    const auto view = make<UIView>(bounds().translated(number * width(), 0));
    addWeekDays(*view);
    const QDate first = firstMonth.addMonths(number);
    const QSizeF size(width() / daysOfWeek, (height() - weekDaysHeight) / mostWeeksOfMonth);
    int place = (first.dayOfWeek() - firstWeekday + daysOfWeek) % daysOfWeek;
    for (QDate date = first; date.month() == first.month(); date = date.addDays(1), ++place) {
        const QPointF origin(place % daysOfWeek * size.width(),
                             weekDaysHeight + place / daysOfWeek * size.height());
        const auto day = make<CalendarDayView>(date, QRectF(origin, size));
        const auto tap = make<UITapGestureRecognizer>();
        tap->addTarget(this, [this, touched = day.get()](UIGestureRecognizer&) {
            if (delegate) delegate->didTouchDayView(this, touched);
        });
        day->addGestureRecognizer(tap);
        view->addSubview(day);
    }
    return view;
}

void MonthCalendar::addWeekDays(UIView& view) const {
    const QString names = "日一二三四五六";
    for (int column = 0; column < daysOfWeek; ++column) {
        const auto label =
            make<UILabel>(QRectF(column * width() / daysOfWeek, 0, width() / daysOfWeek, weekDaysHeight));
        label->setText(names.mid((firstWeekday + column) % daysOfWeek, 1));
        label->setFont(UIFont::systemFontOfSize(12));
        label->setTextColor(weekDayColor);
        label->setTextAlignment(NSTextAlignment::Center);
        view.addSubview(label);
    }
}

void MonthCalendar::reload() {
    if (!delegate) return;
    for (const Ref<UIView>& view : std::as_const(pages))
        for (const Ref<UIView>& part : view->subviews())
            if (const auto day = qobject_cast<CalendarDayView*>(part.get()))
                delegate->prepareDayView(this, day);
}

#include "moc_MonthCalendar.cpp"
