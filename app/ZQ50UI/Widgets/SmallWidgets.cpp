/*
 * Narrows or widens where views take touches, pads a button, keeps a tick box and loads small
 * pictures. Both hitTest() overrides start from the base's answer, then drop it or look further.
 * The tick box has one state: setChecked() stores it and asks for layout, and layoutSubviews()
 * turns it into an image and a text colour.
 */
#include "app/ZQ50UI/Widgets/SmallWidgets.h"

#include "platform/core/Classes.h"
#include "platform/core/network/MissedPictures.h"
#include "platform/ui/Look.h"

REGISTER_CLASS(ZQNoResponseView)
REGISTER_CLASS(ZQIntrinsicButton)
REGISTER_CLASS(FirstCell)
REGISTER_CLASS(ZQCheckBox)

namespace {
constexpr double iconSide = 19;
constexpr double captionLeft = 29;
}

UIView* ZQNoResponseView::hitTest(const QPointF& point, const UIEvent* event) {
    UIView* hit = UIView::hitTest(point, event);
    // The view that was hit must itself be a control or own a recognizer; its ancestors are not
    // asked. Otherwise nullptr lets the touch go on to what lies below.
    return hit && (qobject_cast<UIControl*>(hit) || !hit->gestureRecognizers().isEmpty()) ? hit : nullptr;
}

QSizeF ZQIntrinsicButton::intrinsicContentSize() const {
    // Must match contentRectForBounds(): with insets of 5 and 7, a width of 40 becomes 52 here,
    // and there the same 12 are taken off again. Top and bottom insets have no effect.
    return UIButton::intrinsicContentSize() + QSizeF(insets.left() + insets.right(), 0);
}

QRectF ZQIntrinsicButton::contentRectForBounds(const QRectF& bounds) const {
    return UIButton::contentRectForBounds(bounds).adjusted(insets.left(), 0, -insets.right(), 0);
}

FirstCell::FirstCell(Style style, const QString& reuseIdentifier) : UITableViewCell(style, reuseIdentifier) {
    selectionStyle = SelectionNone;
    setBackgroundColor(Look::background());
}

UIView* FirstCell::hitTest(const QPointF& point, const UIEvent* event) {
    UIView* hit = UITableViewCell::hitTest(point, event);
    if (hit) return hit;
    // Reached when the base finds nothing, as for a point outside the row. There is no break, so
    // of overlapping subviews the last one wins.
    for (const Ref<UIView>& subview : contentView()->subviews()) {
        if (subview->bounds().contains(convertPointToView(point, subview.get()))) hit = subview.get();
    }
    return hit;
}

ZQCheckBox::ZQCheckBox(const QRectF& frame)
    : UIControl(frame),
      checkedImage(UIImage::imageNamed("choice_ios7select")),
      uncheckedImage(UIImage::imageNamed("choice_ios7default")),
      icon(make<UIImageView>()),
      label(make<UILabel>()) {
    icon->setContentMode(Center);
    label->setFont(UIFont::systemFontOfSize(14));
    addSubview(icon);
    addSubview(label);
    addTarget(
        this, [this] { setChecked(!checked); }, TouchUpInside);
}

void ZQCheckBox::setChecked(bool isChecked) {
    // Setting the same state again neither lays out nor emits.
    if (isChecked == checked) return;
    checked = isChecked;
    setNeedsLayout();
    emit checkedChanged();
}

void ZQCheckBox::layoutSubviews() {
    UIControl::layoutSubviews();
    // In a height of 44 the icon's top is at (44 - 19) / 2 = 12.5. The caption starts 10 to the
    // right of the icon.
    icon->setFrame({0, (height() - iconSide) / 2, iconSide, iconSide});
    icon->setImage(checked ? checkedImage : uncheckedImage);
    label->setFrame({captionLeft, 0, width() - captionLeft, height()});
    label->setTextColor(checked ? checkedTextColor : uncheckedTextColor);
}

void setSmallImageWithURL(UIImageView* view, const QString& address) {
    const UIImage placeholder = UIImage::imageNamed("logo-pic-244*244");
    const auto showWhole = [=](const UIImage&, const Error& error) {
        // An error that counts as missed ends here; any other asks for the full address.
        if (error && !MissedPictures::isMissed(error)) view->setImageWithURL(address, placeholder);
    };
    // "a.jpg" is asked for as "a_c.jpg"; an address without ".jpg" stays as it is.
    view->setImageWithURL(QString(address).replace(".jpg", "_c.jpg"), placeholder, ImageCache::RetryFailed,
                          showWhole);
}

#include "moc_SmallWidgets.cpp"
