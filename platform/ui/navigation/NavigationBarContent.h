#pragma once

#include "platform/ui/UINavigationItem.h"

// What a navigation bar shows for one item: the title between what stands at the edges.
class NavigationBarContent : public UIView {
    Q_OBJECT
public:
    struct Style {
        QVariantMap titleAttributes;
        UIImage backImage; // none: there is no way back
    };

    NavigationBarContent(const Ref<UINavigationItem>& item, const Style& style);

    void setStyle(const Style& style);
    Q_SIGNAL void backTapped();

    // During a step between pages: how far the title is from its place, and how much of it all is seen.
    void showStep(double titleShift, double opacity);

    UIView* hitTest(const QPointF& point, const UIEvent* event = nullptr) override;
    void layoutSubviews() override;

private:
    using Items = UINavigationItem::Items;

    void rebuild();
    double layoutSide(const Items& items, bool fromLeft);
    void placeTitle(double left, double right);

    Ref<UINavigationItem> item;
    Style style;
    Ref<UIButton> back;
    Ref<UILabel> title;
    double titleShift = 0;
};
