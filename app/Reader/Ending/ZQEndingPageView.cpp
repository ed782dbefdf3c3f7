#include "app/Reader/Ending/ZQEndingPageView.h"

#include "app/ZQFramework/Category/UIView/XibReuse.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQEndingPageView)

ZQEndingPageView::ZQEndingPageView(const QRectF& frame, const ZQReadBook& book) : UIView(frame) {
    loadView(this, "ZQEndingPageView");
    bookNameLabel->setText(book.name);
}

void ZQEndingPageView::setIsNightMode(bool isNightMode) {
    titleLabel->setTextColor(isNightMode ? QColor(165, 165, 165) : QColor(51, 51, 51));
}

ZQTrialEndingPageView::ZQTrialEndingPageView(const QRectF& frame, const ZQReadBook& book)
    : ZQEndingPageView(frame, book) {
    titleLabel->setText("试读结束");
}

#include "moc_ZQEndingPageView.cpp"
