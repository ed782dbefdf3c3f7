#include "platform/ui/UITabBar.h"

#include "platform/core/Classes.h"
#include "platform/ui/Look.h"
#include "platform/ui/navigation/TabBarButton.h"

REGISTER_CLASS(UITabBar)

UITabBar::UITabBar(const QRectF& frame)
    : UIView(frame), background(make<UIImageView>()), shadow(make<UIImageView>()) {
    setBackgroundColor(Look::surface());
    shadow->setBackgroundColor(Look::separator());
    addSubview(background);
    addSubview(shadow);
}

UITabBar::~UITabBar() = default;

void UITabBar::setItems(const QList<Ref<UITabBarItem>>& items) {
    for (const auto& button : std::exchange(buttons, {}))
        button->removeFromSuperview();
    items_ = items;
    if (!items.contains(selected)) selected = nullptr;
    for (const auto& item : items) {
        auto button = make<TabBarButton>(item);
        button->addTarget(
            this,
            [this, item] {
                setSelectedItem(item.get());
                if (delegate_) delegate_->tabBarDidSelectItem(this, item.get());
            },
            UIControl::TouchUpInside);
        addSubview(button);
        buttons << button;
    }
    refresh();
    setNeedsLayout();
}

void UITabBar::setSelectedItem(UITabBarItem* item) {
    selected = item;
    refresh();
}

void UITabBar::refresh() {
    for (const auto& button : std::as_const(buttons)) {
        button->setSelected(selected == button->item());
        button->refresh();
    }
}

void UITabBar::setBackgroundImage(const UIImage& image) {
    backgroundImage_ = image;
    background->setImage(image);
    setBackgroundColor(image ? QColor() : Look::surface());
}

void UITabBar::setShadowImage(const UIImage& image) {
    shadowImage_ = image;
    shadow->setImage(image);
    shadow->setBackgroundColor(image ? QColor() : Look::separator());
    setNeedsLayout();
}

QColor UITabBar::selectedImageTintColor() const {
    return selectedTint.isValid() ? selectedTint : tintColor();
}

void UITabBar::setSelectedImageTintColor(const QColor& color) {
    selectedTint = color;
    refresh();
}

void UITabBar::tintColorDidChange() { refresh(); }

void UITabBar::layoutSubviews() {
    UIView::layoutSubviews();
    background->setFrame(bounds());
    const double line = shadowImage_ ? shadowImage_.size().height() : Look::hairline;
    shadow->setFrame({0, -line, bounds().width(), line});
    const double width = buttons.isEmpty() ? 0 : bounds().width() / buttons.size();
    for (int i = 0; i < buttons.size(); i++)
        buttons[i]->setFrame({i * width, 0, width, bounds().height()});
}

#include "moc_UITabBar.cpp"
