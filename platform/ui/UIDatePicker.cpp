/*
 * Lets the user pick a date, a time or both by turning wheels, and keeps the result within
 * optional limits. The picker is the delegate of its own wheel view: parts() names the wheels of
 * the current mode, and row counts, titles and widths follow from that list. date_ holds the
 * value; turnWheels() shows it on the wheels, and a turned wheel comes back through
 * dateFromWheels() and limited() into date_. ValueChanged is sent from pickerViewDidSelectRow()
 * alone; the setters do not send it themselves.
 */
#include "platform/ui/UIDatePicker.h"

#include "platform/core/Classes.h"

#include <QLocale>

REGISTER_CLASS(UIDatePicker)

namespace {
constexpr int firstYear = 1900;
constexpr int lastYear = 2100;
const QDate firstDay(firstYear, 1, 1);
}

UIDatePicker::UIDatePicker(const QRectF& frame)
    : UIControl(frame), wheels(make<UIPickerView>()), date_(QDateTime::currentDateTime()) {
    setOpaque(false);
    addSubview(wheels);
    if (frame.isEmpty()) setSize(intrinsicContentSize());
    wheels->setDelegate(this);
    turnWheels(false);
}

void UIDatePicker::setDatePickerMode(Mode newMode) {
    mode = newMode;
    wheels->setDelegate(this);
    turnWheels(false);
}

void UIDatePicker::setDate(const QDateTime& date, bool animated) {
    // An invalid date is ignored, so date_ keeps its last value and the wheels have a row to show.
    if (!date.isValid()) return;
    date_ = limited(date);
    turnWheels(animated);
}

void UIDatePicker::setMinimumDate(const QDateTime& date) {
    // Setting the present date again pulls it inside the new limit. An invalid limit is no limit,
    // as limited() skips it.
    minimum = date;
    setDate(date_, false);
}

void UIDatePicker::setMaximumDate(const QDateTime& date) {
    maximum = date;
    setDate(date_, false);
}

void UIDatePicker::setMinuteInterval(int interval) {
    // The test for more than 0 comes first and keeps the remainder from dividing by zero. 15 is
    // accepted and gives 4 rows; 7 does not divide the hour and becomes 1.
    minutes = interval > 0 && 60 % interval == 0 ? interval : 1;
    // The minute wheel's row count has changed, so it must reload before a row is chosen by the
    // new interval.
    wheels->reloadAllComponents();
    turnWheels(false);
}

QDateTime UIDatePicker::limited(const QDateTime& date) const {
    if (minimum.isValid() && date < minimum) return minimum;
    if (maximum.isValid() && date > maximum) return maximum;
    return date;
}

// --- the wheels

QList<UIDatePicker::Part> UIDatePicker::parts() const {
    if (mode == Time) return {Hour, Minute};
    if (mode == Date) return {Year, Month, Day};
    return {DayOfYears, Hour, Minute};
}

int UIDatePicker::numberOfComponentsInPickerView(UIPickerView*) { return int(parts().size()); }

int UIDatePicker::numberOfRowsInComponent(UIPickerView*, int component) {
    switch (parts()[component]) {
    case Year:
        return lastYear - firstYear + 1;
    case Month:
        return 12;
    case Day:
        return 31;
    case DayOfYears:
        // Counting to the first day after the last year takes in 31 December 2100: 73414 rows.
        return int(firstDay.daysTo(QDate(lastYear + 1, 1, 1)));
    case Hour:
        return 24;
    case Minute:
        return 60 / minutes;
    }
    return 0;
}

QString UIDatePicker::titleForRow(UIPickerView*, int row, int component) {
    switch (parts()[component]) {
    case Year:
        return QString("%1年").arg(firstYear + row);
    case Month:
        return QString("%1月").arg(row + 1);
    case Day:
        return QString("%1日").arg(row + 1);
    case DayOfYears: {
        const QDate day = firstDay.addDays(row);
        if (day == QDate::currentDate()) return "今天";
        return QLocale(QLocale::Chinese).toString(day, "M月d日 ddd");
    }
    case Hour:
        return QString("%1").arg(row, 2, 10, QChar('0'));
    case Minute:
        return QString("%1").arg(row * minutes, 2, 10, QChar('0'));
    }
    return {};
}

double UIDatePicker::widthForComponent(UIPickerView*, int component) {
    switch (parts()[component]) {
    case DayOfYears:
        return 160;
    case Year:
        return 100;
    default:
        return 70;
    }
}

int UIDatePicker::rowFor(Part part, const QDateTime& date) const {
    switch (part) {
    case Year:
        return date.date().year() - firstYear;
    case Month:
        return date.date().month() - 1;
    case Day:
        return date.date().day() - 1;
    case DayOfYears:
        return int(firstDay.daysTo(date.date()));
    case Hour:
        return date.time().hour();
    case Minute:
        // Rounds down to a row: minute 37 at an interval of 15 is row 2, shown as 30. date_ itself
        // still says 37 until a wheel is turned.
        return date.time().minute() / minutes;
    }
    return 0;
}

void UIDatePicker::turnWheels(bool animated) {
    const QList<Part> all = parts();
    for (int component = 0; component < all.size(); component++) {
        const int row = rowFor(all[component], date_);
        if (wheels->selectedRowInComponent(component) != row) wheels->selectRow(row, component, animated);
    }
}

// A day that its month lacks becomes the month's last.
QDateTime UIDatePicker::dateFromWheels() const {
    QDate day = date_.date();
    QTime time = date_.time();
    const QList<Part> all = parts();
    // A part's place in parts() is its component number, so only parts of the current mode may be
    // asked for here.
    const auto row = [&](Part part) { return wheels->selectedRowInComponent(int(all.indexOf(part))); };
    if (mode == Date) {
        const QDate month(firstYear + row(Year), row(Month) + 1, 1);
        // With 31 chosen in February 2023 this is min(31, 28) - 1 = 27 days after the 1st, so the
        // 28th.
        day = month.addDays(qMin(row(Day) + 1, month.daysInMonth()) - 1);
    }
    if (mode == DateAndTime) day = firstDay.addDays(row(DayOfYears));
    // Date mode keeps the time of date_, and Time mode keeps its day. A time read from the wheels
    // has no seconds.
    if (mode != Date) time = QTime(row(Hour), row(Minute) * minutes);
    return {day, time};
}

void UIDatePicker::pickerViewDidSelectRow(UIPickerView*, int, int) {
    const QDateTime picked = dateFromWheels();
    date_ = limited(picked);
    // The wheels may stand on a day that the month lacks or outside the limits; this turns them to
    // the date that was really taken.
    turnWheels(true);
    sendActions(ValueChanged);
}

QSizeF UIDatePicker::sizeThatFits(const QSizeF& size) const { return wheels->sizeThatFits(size); }

void UIDatePicker::layoutSubviews() {
    UIControl::layoutSubviews();
    wheels->setFrame(bounds());
}

#include "moc_UIDatePicker.cpp"
