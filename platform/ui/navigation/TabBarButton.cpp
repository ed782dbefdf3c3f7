/*
 * Shows a tab bar item as a picture, a title and a badge. refresh copies the item's values and the
 * control's state into the subviews; it runs at construction, when the item reports a change and
 * when the state changes. It then asks for a layout, and layoutSubviews places everything from the
 * item's picture size and texts.
 */
#include "platform/ui/navigation/TabBarButton.h"

#include "platform/ui/Look.h"
#include "platform/ui/UITabBar.h"

namespace {
constexpr double titleHeight = 14;
constexpr double badgeHeight = 16;
constexpr double dotSize = 8;
}

TabBarButton::TabBarButton(const Ref<UITabBarItem>& item)
    : item_(item), picture(make<UIImageView>()), title(make<UILabel>()), badge(make<UILabel>()) {
    title->setTextAlignment(NSTextAlignment::Center);
    badge->setTextAlignment(NSTextAlignment::Center);
    badge->setFont(UIFont::systemFontOfSize(Look::badgeSize));
    badge->setTextColor(Qt::white);
    badge->setBackgroundColor(Look::accent());
    addSubview(picture);
    addSubview(title);
    addSubview(badge);
    connect(item.get(), &UITabBarItem::changed, this, &TabBarButton::refresh);
    refresh();
}

void TabBarButton::refresh() {
    // Null until the button has been added to a bar. During construction there is no superview
    // yet, so the tertiary color is used even for a selected tab.
    auto* bar = qobject_cast<UITabBar*>(superview());
    const UIImage image = isSelected() && item_->selectedImage() ? item_->selectedImage() : item_->image();
    const bool keepsColors = image.renderingMode() == UIImage::AlwaysOriginal;
    // A template takes the tint color set below; a picture marked AlwaysOriginal keeps its own
    // colors.
    picture->setImage(keepsColors ? image : image.imageWithRenderingMode(UIImage::AlwaysTemplate));
    const QColor color = isSelected() && bar ? bar->selectedImageTintColor() : Look::tertiary();
    picture->setTintColor(color);

    const QVariantMap attributes = item_->titleTextAttributes(state());
    const auto font = attributes.value(NSFontAttributeName).value<UIFont>();
    const auto titleColor = attributes.value(NSForegroundColorAttributeName).value<QColor>();
    title->setText(item_->title());
    // Font and color given by the item for this state go before the defaults.
    title->setFont(font ? font : UIFont::systemFontOfSize(Look::badgeSize));
    title->setTextColor(titleColor.isValid() ? titleColor : color);
    badge->setText(item_->badgeValue());
    // A null value means no badge, while an empty one that is not null keeps it visible as a dot.
    badge->setHidden(item_->badgeValue().isNull());
    accessibilityLabel = item_->title();
    setEnabled(item_->isEnabled());
    setNeedsLayout();
}

void TabBarButton::layoutSubviews() {
    UIView::layoutSubviews();
    const double width = bounds().width(), height = bounds().height();
    // The size is that of the normal picture even when the selected one is shown, so the layout
    // does not jump on selection.
    const QSizeF image = item_->image().size();
    const double room = item_->title().isEmpty() ? height : height - titleHeight;
    // With a height of 49 and a title, 35 remain; a picture 25 high then starts at (35 - 25) / 2 +
    // 1 = 6. A tall picture stops at 2 from the top.
    picture->setFrame({(width - image.width()) / 2, qMax(2.0, (room - image.height()) / 2 + 1), image.width(),
                       image.height()});
    title->setFrame({0, height - titleHeight - 1, width, titleHeight});

    const QPointF corner(width / 2 + image.width() / 2, 4);
    const bool isDot = item_->badgeValue().isEmpty();
    const double textWidth = badge->sizeThatFits({}).width();
    // A text 20 wide gives a badge of 29 by 16, and a short one a circle of 16. Half the height as
    // radius rounds both the dot and the badge fully.
    const QSizeF size =
        isDot ? QSizeF(dotSize, dotSize) : QSizeF(qMax(badgeHeight, textWidth + 9), badgeHeight);
    // The dot and the smallest badge are centered on the picture's right edge; a longer badge
    // grows to the right only.
    badge->setFrame({QPointF(corner.x() - (isDot ? 4 : 8), corner.y() - (isDot ? 0 : 2)), size});
    badge->setCornerRadius(size.height() / 2);
}

#include "moc_TabBarButton.cpp"
