/*
 * Builds a sheet from its layout file, fits content into it and reports the confirm button.
 * Closing is left to dismissBottomPopView().
 */
#include "app/ZQ50UI/Widgets/ZQBottomPopView.h"

#include "app/ZQ50UI/Widgets/ZQDarkCoverView.h"
#include "app/ZQFramework/Category/UIColorZQ.h"
#include "app/ZQFramework/Category/UIView/XibReuse.h"
#include "app/ZQFramework/Category/UIView/ZQBorder.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQBottomPopView)

Ref<ZQBottomPopView> ZQBottomPopView::popView(const QRectF& frame) {
    const auto sheet = loadNibWithName<ZQBottomPopView>("ZQBottomPopView");
    if (frame.isEmpty()) return sheet;
    sheet->setFrame(frame);
    // Settles the content area's height, which setContentView() reads.
    sheet->layoutIfNeeded();
    return sheet;
}

void ZQBottomPopView::awakeFromNib() {
    UIView::awakeFromNib();
    layoutIfNeeded();
    toolContainerView->setBackgroundColor(UIColor::zqBackgroundColor());
    addTopBorderWithColor(toolContainerView.get(), QColor(210, 210, 210), 0.5);
    addBottomBorderWithColor(toolContainerView.get(), QColor(210, 210, 210), 0.5);
}

void ZQBottomPopView::setContentView(const Ref<UIView>& view) {
    if (content) content->removeFromSuperview();
    content = view;
    if (!view) return;
    // Copied once, so the sheet should have its size before the content is set.
    view->setHeight(contentContainerView->height());
    contentContainerView->addSubview(view);
}

void ZQBottomPopView::buttonAction(UIButton* sender) {
    // Closing starts before the handler runs, so the handler may show another panel: the new one
    // makes the old dismissal's end do nothing. Any button but confirm just closes.
    if (window()) dismissBottomPopView(window(), this);
    if (sender == confirmButton && handleConfirmBlock) handleConfirmBlock(this, content.get());
}

#include "moc_ZQBottomPopView.cpp"
