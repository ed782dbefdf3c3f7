/*
 * Declares a bar item that points weakly to an image view and the badge on it. itemWithImage()
 * sets both pointers, while the inherited constructors leave them null, so the badge setters
 * differ in what they need.
 */
#pragma once

#include "platform/core/Signal.h"
#include "platform/ui/UIBarButtonItem.h"
#include "platform/ui/components/BadgeView.h"

// An image in a navigation bar with a count at its corner.
class ZQBadgeBarButtonItem : public UIBarButtonItem {
    Q_OBJECT
    Q_PROPERTY(QString badgeText READ badgeText WRITE setBadgeText)
    Q_PROPERTY(QString badgeFontName READ badgeFontName WRITE setBadgeFontName)
    Q_PROPERTY(double badgeFontSize READ badgeFontSize WRITE setBadgeFontSize)
public:
    using UIBarButtonItem::UIBarButtonItem;

    // The badge says what the signal sends, and goes when that is nothing.
    static Ref<ZQBadgeBarButtonItem> itemWithImage(const UIImage& image, const Signal<QVariant>& badgeSignal);

    const QString& badgeText() const { return text; }
    void setBadgeText(const QString& text);
    // This and the next two setters go straight to the badge, so they need an item from
    // itemWithImage().
    void setBadgeTextColor(const QColor& color) { badge->setTextColor(color); }
    void setBadgeTextFont(const UIFont& font) { badge->setFont(font); }
    void setBadgeAlignment(BadgeView::Alignment alignment) { badge->setAlignment(alignment); }
    // Empty until set: the font that itemWithImage() gives the badge isn't reported here.
    const QString& badgeFontName() const { return fontName; }
    void setBadgeFontName(const QString& name);
    double badgeFontSize() const { return fontSize; }
    void setBadgeFontSize(double size);

    UIImageView* imageView() const { return picture; }
    // Null for an item made by a constructor.
    BadgeView* badgeView() const { return badge; }

private:
    void updateFont();
    void fadeOut();

    QPointer<UIImageView> picture;
    QPointer<BadgeView> badge;
    // The count as last set; while the badge fades out this is empty already.
    QString text;
    QString fontName;
    double fontSize = 0;
};
