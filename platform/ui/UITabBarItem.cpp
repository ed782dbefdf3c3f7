#include "platform/ui/UITabBarItem.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(UITabBarItem)

void UITabBarItem::setTitle(const QString& title) {
    title_ = title;
    emit changed();
}

void UITabBarItem::setImage(const UIImage& image) {
    image_ = image;
    emit changed();
}

void UITabBarItem::setSelectedImage(const UIImage& image) {
    selectedImage_ = image;
    emit changed();
}

void UITabBarItem::setBadgeValue(const QString& value) {
    badge = value;
    emit changed();
}

void UITabBarItem::setEnabled(bool isEnabled) {
    enabled = isEnabled;
    emit changed();
}

void UITabBarItem::setTitleTextAttributes(const QVariantMap& attributes, UIControl::State state) {
    titleAttributes.set(attributes, state);
    emit changed();
}

#include "moc_UITabBarItem.cpp"
