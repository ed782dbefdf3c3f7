#pragma once

#include "platform/ui/NSAttributedString.h"
#include "platform/ui/UIButton.h"

// Something to tap, or a space, in a navigation bar or a toolbar.
class UIBarButtonItem : public Actor {
    Q_OBJECT
    Q_PROPERTY(QString title READ title WRITE setTitle)
    Q_PROPERTY(UIImage image READ image WRITE setImage)
    Q_PROPERTY(Style style MEMBER style)
    Q_PROPERTY(double width MEMBER width)
    Q_PROPERTY(bool enabled READ isEnabled WRITE setEnabled)
    Q_PROPERTY(QColor tintColor READ tintColor WRITE setTintColor)
    Q_PROPERTY(int tag MEMBER tag)
public:
    enum Style { Plain, Done };
    Q_ENUM(Style)
    enum Space { NoSpace, FixedSpace, FlexibleSpace };

    using Action = std::function<void(UIBarButtonItem*)>;

    UIBarButtonItem() = default;
    explicit UIBarButtonItem(const QString& title, Style style = Plain);
    explicit UIBarButtonItem(const UIImage& image, Style style = Plain);
    explicit UIBarButtonItem(const Ref<UIView>& customView);
    static Ref<UIBarButtonItem> fixedSpace(double width); // below 0: the neighbours move together
    static Ref<UIBarButtonItem> flexibleSpace();

    const QString& title() const { return title_; }
    void setTitle(const QString& title);
    const UIImage& image() const { return image_; }
    void setImage(const UIImage& image);
    const Ref<UIView>& customView() const { return customView_; }
    void setCustomView(const Ref<UIView>& view);
    bool isEnabled() const { return enabled; }
    virtual void setEnabled(bool enabled);
    const QColor& tintColor() const { return tintColor_; }
    void setTintColor(const QColor& color);

    Style style = Plain;
    Space space = NoSpace;
    double width = 0; // 0: as wide as its content
    int tag = 0;

    // The target is not owned. A custom view is left to handle its own taps.
    void setTarget(QObject* target, Action action);
    void send(); // as a tap does

    void setTitleTextAttributes(const QVariantMap& attributes, UIControl::State state);
    // For all items that have none of their own.
    static void setSharedTitleTextAttributes(const QVariantMap& attributes, UIControl::State state);

    // What the bar shows: the custom view, or a button that the item keeps up to date. Null for a space.
    Ref<UIView> view();

private:
    void refresh();
    QVariantMap attributesFor(UIControl::State state) const;

    QString title_;
    UIImage image_;
    Ref<UIView> customView_;
    Ref<UIButton> button;
    QColor tintColor_;
    StateValues<QVariantMap> titleAttributes;
    bool enabled = true;
    QPointer<QObject> target;
    Action action;
};
