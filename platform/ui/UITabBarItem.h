#pragma once

#include "platform/ui/StateValues.h"
#include "platform/ui/UIControl.h"
#include "platform/ui/UIImage.h"

// A tab: a picture with a title below it, and a badge that counts what is new.
class UITabBarItem : public Object {
    Q_OBJECT
    Q_PROPERTY(QString title READ title WRITE setTitle NOTIFY changed)
    Q_PROPERTY(UIImage image READ image WRITE setImage NOTIFY changed)
    Q_PROPERTY(UIImage selectedImage READ selectedImage WRITE setSelectedImage NOTIFY changed)
    Q_PROPERTY(QString badgeValue READ badgeValue WRITE setBadgeValue NOTIFY changed)
    Q_PROPERTY(bool enabled READ isEnabled WRITE setEnabled NOTIFY changed)
    Q_PROPERTY(int tag MEMBER tag)
public:
    UITabBarItem() = default;
    UITabBarItem(const QString& title, const UIImage& image, const UIImage& selectedImage = {})
        : title_(title), image_(image), selectedImage_(selectedImage) {}

    const QString& title() const { return title_; }
    void setTitle(const QString& title);
    const UIImage& image() const { return image_; }
    void setImage(const UIImage& image);
    const UIImage& selectedImage() const { return selectedImage_; } // the plain one when there is none
    void setSelectedImage(const UIImage& image);
    // Null: no badge; empty: a dot without a text.
    const QString& badgeValue() const { return badge; }
    void setBadgeValue(const QString& value);
    bool isEnabled() const { return enabled; }
    void setEnabled(bool isEnabled);
    int tag = 0;

    void setTitleTextAttributes(const QVariantMap& attributes, UIControl::State state);
    QVariantMap titleTextAttributes(UIControl::State state) const { return titleAttributes.shown(state); }

    Q_SIGNAL void changed();

private:
    QString title_;
    UIImage image_;
    UIImage selectedImage_;
    QString badge;
    StateValues<QVariantMap> titleAttributes;
    bool enabled = true;
};
