#pragma once

#include "platform/core/Weak.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UITabBarItem.h"

class TabBarButton;
class UITabBar;

class UITabBarDelegate {
public:
    virtual ~UITabBarDelegate() = default;
    virtual void tabBarDidSelectItem(UITabBar*, UITabBarItem*) {} // by a tap, also on the selected one
};

// The row of tabs at the lower edge of the screen.
class UITabBar : public UIView {
    Q_OBJECT
    Q_PROPERTY(QList<Ref<UITabBarItem>> items READ items WRITE setItems)
    Q_PROPERTY(QColor barTintColor READ barTintColor WRITE setBarTintColor)
    Q_PROPERTY(UIImage backgroundImage READ backgroundImage WRITE setBackgroundImage)
    Q_PROPERTY(UIImage shadowImage READ shadowImage WRITE setShadowImage)
    Q_PROPERTY(QColor selectedImageTintColor READ selectedImageTintColor WRITE setSelectedImageTintColor)
    Q_CLASSINFO("children", "items")
public:
    static constexpr double barHeight = 49;

    UITabBar() : UITabBar(QRectF()) {}
    explicit UITabBar(const QRectF& frame);
    ~UITabBar() override;

    Weak<UITabBarDelegate> delegate() const { return delegate_; }
    void setDelegate(const Weak<UITabBarDelegate>& delegate) { delegate_ = delegate; }

    const QList<Ref<UITabBarItem>>& items() const { return items_; }
    void setItems(const QList<Ref<UITabBarItem>>& items);
    UITabBarItem* selectedItem() const { return selected.get(); }
    void setSelectedItem(UITabBarItem* item); // does not tell the delegate

    QColor barTintColor() const { return backgroundColor(); }
    void setBarTintColor(const QColor& color) { setBackgroundColor(color); }
    const UIImage& backgroundImage() const { return backgroundImage_; }
    void setBackgroundImage(const UIImage& image);
    const UIImage& shadowImage() const { return shadowImage_; } // in place of the hairline above the bar
    void setShadowImage(const UIImage& image);
    QColor selectedImageTintColor() const; // the tint colour until set
    void setSelectedImageTintColor(const QColor& color);

    void layoutSubviews() override;
    QSizeF intrinsicContentSize() const override { return {noIntrinsicMetric, barHeight}; }
    QSizeF sizeThatFits(const QSizeF& size) const override { return {size.width(), barHeight}; }
    void tintColorDidChange() override;

private:
    void refresh();

    Weak<UITabBarDelegate> delegate_;
    QList<Ref<UITabBarItem>> items_;
    Ref<UITabBarItem> selected;
    QList<Ref<TabBarButton>> buttons;
    Ref<UIImageView> background;
    Ref<UIImageView> shadow;
    UIImage backgroundImage_;
    UIImage shadowImage_;
    QColor selectedTint;
};
