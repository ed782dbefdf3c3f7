/*
 * Builds the dark bar of a page in viewDidLoad(): the title, a button that calls cancel() and one
 * that calls confirm(). Both are virtual, so a subclass changes what they do without touching the
 * bar. Escape takes the same way out as the cancel button.
 */
#include "platform/ui/photos/PhotoPage.h"

#include "platform/ui/Look.h"
#include "platform/ui/input/TapStop.h"

#include <QKeyEvent>

void PhotoPage::viewDidLoad() {
    const double width = view()->width();
    const auto bar = make<UIView>(QRectF(0, 0, width, barBottom));
    bar->setBackgroundColor(QColor(40, 44, 51));
    bar->setAutoresizingMask(UIView::FlexibleWidth);
    view()->addSubview(bar);

    const auto heading = make<UILabel>(QRectF(0, 20, width, 44));
    heading->setText(title());
    heading->setFont(UIFont::systemFontOfSize(Look::titleSize));
    heading->setTextColor(Qt::white);
    heading->setTextAlignment(NSTextAlignment::Center);
    heading->setAutoresizingMask(UIView::FlexibleWidth);
    bar->addSubview(heading);

    constexpr double room = 10; // around the titles, for the keyboard's ring
    // The frame starts room further out and the inset below moves the title back in by as much, so
    // the text still begins at Look::margin.
    const auto cancelButton = make<UIButton>(QRectF(Look::margin - room, 20, 60, 44));
    cancelButton->setTitle("取消");
    cancelButton->setContentHorizontalAlignment(UIControl::HorizontalLeft);
    cancelButton->addTarget(this, &PhotoPage::cancel, UIControl::TouchUpInside);
    setTabTurn(*cancelButton, TabTurn::Last);
    setTabTurn(*doneButton, TabTurn::Late);
    constexpr double doneWidth = 130; // for "完成(10/10)"
    // Likewise on the right: the frame ends at width - margin + 10, and the inset of 10 brings the
    // text back to width - margin.
    doneButton->setFrame({width - Look::margin + room - doneWidth, 20, doneWidth, 44});
    doneButton->setTitle("完成");
    doneButton->setContentHorizontalAlignment(UIControl::HorizontalRight);
    doneButton->setAutoresizingMask(UIView::FlexibleLeftMargin);
    doneButton->addTarget(this, &PhotoPage::confirm, UIControl::TouchUpInside);
    for (const auto& button : {cancelButton, doneButton}) {
        button->setContentEdgeInsets(makeInsets(0, room, 0, room));
        button->setFont(UIFont::systemFontOfSize(Look::headingSize));
        button->setTitleColor(Qt::white);
        button->setHighlightedTitleColor(Qt::gray);
        button->setDisabledTitleColor(Qt::gray);
        bar->addSubview(button);
    }
}

bool PhotoPage::keyPressed(QKeyEvent& event) {
    // Keys other than Escape are reported as not handled.
    if (event.key() != Qt::Key_Escape) return false;
    cancel();
    return true;
}

#include "moc_PhotoPage.cpp"
