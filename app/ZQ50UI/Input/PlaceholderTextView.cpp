/*
 * Adds a placeholder to a text view: a label behind the text that shows while the text is empty.
 * Changes of the text switch the label, and layoutSubviews gives it its font and place.
 */
#include "app/ZQ50UI/Input/PlaceholderTextView.h"

#include "platform/core/Classes.h"
#include "platform/ui/Look.h"

REGISTER_CLASS(PlaceholderTextView)

PlaceholderTextView::PlaceholderTextView(const QRectF& frame) : UITextView(frame) {
    label->setNumberOfLines(0);
    label->setTextColor(Look::placeholder());
    // At index 0 the label lies below the other subviews.
    insertSubview(label, 0);
    connect(this, &UITextView::textChanged, this, [this] { label->setHidden(!text().isEmpty()); });
}

void PlaceholderTextView::setPlaceholder(const QString& placeholder) {
    label->setText(placeholder);
    setNeedsLayout();
}

void PlaceholderTextView::layoutSubviews() {
    UITextView::layoutSubviews();
    // The label is hidden while there is text, so it needs no measuring.
    if (!text().isEmpty()) return;
    const UIEdgeInsets inset = textContainerInset();
    // With a width of 300, no insets and a padding of 5 on either side, 290 remain. A view
    // narrower than its margins gives 0, not a negative width.
    const double room = std::max(0.0, width() - inset.left() - inset.right() - 2 * lineFragmentPadding);
    // The font must be set before sizeThatFits measures the height.
    label->setFont(placeholderFont ? placeholderFont : font());
    label->setFrame(
        {inset.left() + lineFragmentPadding, inset.top(), room, label->sizeThatFits({room, 0}).height()});
}

#include "moc_PlaceholderTextView.cpp"
