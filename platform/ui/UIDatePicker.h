/*
 * Declares a control that shows a date on wheels and is itself the delegate that fills them. The
 * public setters and the delegate's callbacks both end in the one stored date, which the private
 * helpers translate to wheel rows and back.
 */
#pragma once

#include "platform/ui/UIControl.h"
#include "platform/ui/UIPickerView.h"

#include <QDateTime>

// A date, a time or both, picked on wheels.
class UIDatePicker : public UIControl, public UIPickerViewDelegate {
    Q_OBJECT
    Q_PROPERTY(Mode datePickerMode READ datePickerMode WRITE setDatePickerMode)
    Q_PROPERTY(QDateTime date READ date WRITE setDate)
    Q_PROPERTY(QDateTime minimumDate READ minimumDate WRITE setMinimumDate)
    Q_PROPERTY(QDateTime maximumDate READ maximumDate WRITE setMaximumDate)
    Q_PROPERTY(int minuteInterval READ minuteInterval WRITE setMinuteInterval)
public:
    enum Mode { Time, Date, DateAndTime };
    Q_ENUM(Mode)

    UIDatePicker() : UIDatePicker(QRectF()) {}
    explicit UIDatePicker(const QRectF& frame);

    Mode datePickerMode() const { return mode; }
    void setDatePickerMode(Mode mode);
    // A reference to the stored value: it changes with the next turn of a wheel, so copy it to
    // keep it.
    const QDateTime& date() const { return date_; } // now, until set
    void setDate(const QDateTime& date) { setDate(date, false); }
    virtual void setDate(const QDateTime& date, bool animated); // kept within the limits
    const QDateTime& minimumDate() const { return minimum; }
    void setMinimumDate(const QDateTime& date);
    const QDateTime& maximumDate() const { return maximum; }
    void setMaximumDate(const QDateTime& date);
    int minuteInterval() const { return minutes; }
    void setMinuteInterval(int minutes); // a divisor of 60

    int numberOfComponentsInPickerView(UIPickerView*) override;
    int numberOfRowsInComponent(UIPickerView*, int component) override;
    QString titleForRow(UIPickerView*, int row, int component) override;
    double widthForComponent(UIPickerView*, int component) override;
    void pickerViewDidSelectRow(UIPickerView*, int row, int component) override;

    // Wide enough for the widest mode: DateAndTime needs 160 + 70 + 70 = 300.
    QSizeF intrinsicContentSize() const override { return {320, 216}; }
    QSizeF sizeThatFits(const QSizeF& size) const override;
    void layoutSubviews() override;

private:
    enum Part { Year, Month, Day, DayOfYears, Hour, Minute };
    // The wheels from left to right; the index in this list is the component number.
    QList<Part> parts() const;
    int rowFor(Part part, const QDateTime& date) const;
    QDateTime dateFromWheels() const;
    QDateTime limited(const QDateTime& date) const;
    void turnWheels(bool animated);

    Ref<UIPickerView> wheels;
    Mode mode = DateAndTime;
    // An invalid minimum or maximum, as at the start, means no limit on that side.
    QDateTime date_, minimum, maximum;
    // Minutes between two rows; setMinuteInterval() keeps it a divisor of 60, so it is never 0.
    int minutes = 1;
};
