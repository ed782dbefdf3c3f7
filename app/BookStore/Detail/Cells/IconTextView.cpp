/*
 * Writes its observed properties into the views loaded from the xib, with one refresh for a change
 * of any of them.
 */
#include "app/BookStore/Detail/Cells/IconTextView.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(IconTextView)

IconTextView::IconTextView(const QRectF& frame) : ZQXibView(frame) {
    // The views must be loaded before refresh writes to them.
    loadView();
    for (const auto changed :
         {&IconTextView::iconChanged, &IconTextView::textChanged, &IconTextView::textColorChanged,
          &IconTextView::fontSizeChanged, &IconTextView::spacingChanged})
        connect(this, changed, this, &IconTextView::refresh);
    // Nothing has changed yet, so this call puts the defaults in place.
    refresh();
}

void IconTextView::refresh() {
    iconView->setImage(icon());
    textLabel->setText(text());
    textLabel->setFont(UIFont::fontWithName("FZLTHK--GBK1-0", fontSize() > 0 ? fontSize() : 12));
    textLabel->setTextColor(textColor().isValid() ? textColor() : QColor(153, 153, 153));
    spacingConstraint->setConstant(spacing() > 0 ? spacing() : 5);
}

#include "moc_IconTextView.cpp"
