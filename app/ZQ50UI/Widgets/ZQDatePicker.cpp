/*
 * Asks for a day in a bottom sheet. The helper builds a new picker for each request, puts it into
 * the one sheet that it makes on first use and keeps, and hands on the confirmed day as a date and
 * as text. The sheet may also carry other content; confirming that tells nothing here, because the
 * confirm block looks for a ZQDatePicker first.
 */
#include "app/ZQ50UI/Widgets/ZQDatePicker.h"

#include "app/ZQ50UI/Widgets/ZQDarkCoverView.h"
#include "app/ZQFramework/Category/NSDate/Compare.h"
#include "app/ZQFramework/Category/NSDate/Formatter.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UIScreen.h"

namespace {
const QString dayFormat = "yyyy-MM-dd";
}

ZQDatePicker::ZQDatePicker(Mode mode, const QDateTime& displayedDate, const QDateTime& minDate)
    : minDate(minDate) {
    setDatePickerMode(mode);
    if (displayedDate.isValid()) setDate(displayedDate);
    addTarget(this, &ZQDatePicker::displayedDateChanged, ValueChanged);
}

void ZQDatePicker::displayedDateChanged() {
    // An invalid minimum sets no limit. The correction comes before the block, which is told the
    // date after it.
    if (minDate.isValid() && NSDate::compareOneDay(date(), minDate) < 0) setDate(minDate, true);
    if (displayedDateChangedBlock) displayedDateChangedBlock(this, date());
}

const Ref<ZQBottomPopView>& ZQBottomPopViewHelper::popView() {
    if (sheet) return sheet;
    sheet = ZQBottomPopView::popView();
    // The helper holds the sheet and the sheet holds this block, so a counted reference to the
    // helper would keep both alive for good.
    sheet->handleConfirmBlock = [self = QPointer(this)](ZQBottomPopView*, UIView* content) {
        const auto picker = qobject_cast<ZQDatePicker*>(content);
        if (!self || !picker || !self->handleDatePickerConfirmBlock) return;
        self->handleDatePickerConfirmBlock(picker->date(), dateWithFormat(picker->date(), dayFormat));
    };
    return sheet;
}

void ZQBottomPopViewHelper::showBottomDatePickerWithDateString(const QString& date,
                                                               const QDateTime& minDate) {
    picker = make<ZQDatePicker>(UIDatePicker::Date, NSDate::dateFromString(date, dayFormat), minDate);
    picker->setWidth(UIScreen::mainScreen().bounds().width());
    configureContentView(picker);
}

void ZQBottomPopViewHelper::configureContentView(const Ref<UIView>& content) {
    popView()->setContentView(content);
    if (UIWindow* window = UIApplication::sharedApplication().keyWindow())
        showBottomPopView(window, popView());
}

#include "moc_ZQDatePicker.cpp"
