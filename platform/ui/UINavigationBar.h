#pragma once

#include "platform/ui/UINavigationItem.h"

class NavigationBarContent;

// The bar above a page. Its background also lies behind the status bar.
class UINavigationBar : public UIView {
    Q_OBJECT
    Q_PROPERTY(QColor barTintColor READ barTintColor WRITE setBarTintColor)
    Q_PROPERTY(bool translucent READ isTranslucent WRITE setTranslucent)
    Q_PROPERTY(QVariantMap titleTextAttributes READ titleTextAttributes WRITE setTitleTextAttributes)
    Q_PROPERTY(UIImage backgroundImage READ backgroundImage WRITE setBackgroundImage)
    Q_PROPERTY(UIImage shadowImage READ shadowImage WRITE setShadowImage)
    Q_PROPERTY(UIImage backIndicatorImage READ backIndicatorImage WRITE setBackIndicatorImage)
public:
    static constexpr double barHeight = 44;

    UINavigationBar() : UINavigationBar(QRectF()) {}
    explicit UINavigationBar(const QRectF& frame);
    ~UINavigationBar() override;

    // Of the pages on the stack, the shown one last.
    const QList<Ref<UINavigationItem>>& items() const { return items_; }
    void setItems(const QList<Ref<UINavigationItem>>& items);

    // Pages begin below an opaque bar, and behind a translucent one.
    bool isTranslucent() const { return translucent; }
    void setTranslucent(bool isTranslucent);
    Q_SIGNAL void translucentChanged();
    const QColor& barTintColor() const { return background->backgroundColor(); }
    void setBarTintColor(const QColor& color) { background->setBackgroundColor(color); }
    const UIImage& backgroundImage() const { return backgroundImage_; }
    void setBackgroundImage(const UIImage& image);
    const UIImage& shadowImage() const { return shadowImage_; } // in place of the hairline below the bar
    void setShadowImage(const UIImage& image);
    const QVariantMap& titleTextAttributes() const { return titleAttributes; }
    void setTitleTextAttributes(const QVariantMap& attributes);
    const UIImage& backIndicatorImage() const { return backIndicator; }
    void setBackIndicatorImage(const UIImage& image);
    UIView* backgroundView() const { return background.get(); }

    Q_SIGNAL void backTapped();

    // A step to another page: the bar as it is at a part (0 to 1) of the way.
    void beginTransition(const QList<Ref<UINavigationItem>>& items, bool forward);
    void showTransition(double part);
    void endTransition(bool completed);

    void layoutSubviews() override;
    QSizeF intrinsicContentSize() const override { return {noIntrinsicMetric, barHeight}; }
    QSizeF sizeThatFits(const QSizeF& size) const override { return {size.width(), barHeight}; }

private:
    using Items = QList<Ref<UINavigationItem>>;

    Ref<NavigationBarContent> makeContent(const Items& items);
    void styleChanged();

    QList<Ref<UINavigationItem>> items_;
    Ref<UIView> background;
    Ref<UIImageView> backgroundPicture;
    Ref<UIImageView> shadow;
    Ref<NavigationBarContent> content;
    Ref<NavigationBarContent> comingContent;
    QList<Ref<UINavigationItem>> comingItems;
    UIImage backgroundImage_;
    UIImage shadowImage_;
    UIImage backIndicator;
    QVariantMap titleAttributes;
    bool translucent = true;
    bool comesForward = true;
};
