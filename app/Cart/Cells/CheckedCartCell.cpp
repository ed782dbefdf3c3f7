/*
 * Gives the rows of both carts a mark that can be tapped and that follows its model. A tap is only
 * reported as MarkTapped; the image changes once the model's "is_checked" does. Cells without a
 * mark skip both.
 */
#include "app/Cart/Cells/CheckedCartCell.h"

#include "app/ZQFramework/Category/UIView/GestureSignal.h"

void CheckedCartCell::awakeFromNib() {
    ZQ50BindableTableViewCell::awakeFromNib();
    if (!markImageView) return;
    markImageView->setUserInteractionEnabled(true);
    tapGestureSignal(markImageView.get()).subscribe(this, [this](auto) {
        notifyEvent(MarkTapped, markImageView);
    });
}

void CheckedCartCell::setModel(const QVariant& model) {
    ZQ50BindableTableViewCell::setModel(model);
    // Cells are reused, so the former model must stop writing to this one. Subclasses therefore
    // call this setModel before they follow anything of their own.
    for (Subscription& each : std::exchange(following, {}))
        each.cancel();
    const auto object = refIn<Object>(model);
    if (!object || !markImageView) return;
    follow(object.get(), "is_checked", [this](const QVariant& checked) {
        markImageView->setImage(UIImage::imageNamed(checked.toBool() ? "cart_select" : "cart_default"));
        markImageView->accessibilityLabel = checked.toBool() ? "已选" : "未选";
    });
}

void CheckedCartCell::follow(Object* object, const QString& property,
                             const std::function<void(const QVariant&)>& show) {
    following << valuesOf(object, property).subscribe(this, show);
}

#include "moc_CheckedCartCell.cpp"
