#pragma once

#include "app/ZQ50UI/Widgets/ZQBottomPopView.h"
#include "platform/ui/UIDatePicker.h"

// A date picker that goes back to the earliest day when it is turned to one before.
class ZQDatePicker : public UIDatePicker {
    Q_OBJECT
public:
    // Without a date it shows today.
    ZQDatePicker(Mode mode, const QDateTime& displayedDate, const QDateTime& minDate);

    const QDateTime minDate;
    std::function<void(ZQDatePicker*, const QDateTime&)> displayedDateChangedBlock;

private:
    void displayedDateChanged();
};

// Asks for a day in a sheet from the bottom edge. The sheet goes with whoever holds this.
class ZQBottomPopViewHelper : public Object {
    Q_OBJECT
public:
    // The text is "yyyy-MM-dd"; with any other the picker shows today.
    void showBottomDatePickerWithDateString(const QString& date, const QDateTime& minDate);
    std::function<void(const QDateTime& date, const QString& text)> handleDatePickerConfirmBlock;

    void configureContentView(const Ref<UIView>& content); // shows the sheet with it
    const Ref<ZQBottomPopView>& popView();
    const Ref<ZQDatePicker>& datePicker() const { return picker; }

private:
    Ref<ZQBottomPopView> sheet;
    Ref<ZQDatePicker> picker;
};
