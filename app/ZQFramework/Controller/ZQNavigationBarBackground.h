#pragma once

#include "platform/ui/UIViewController.h"

// What a page lays behind the navigation bar, which has no background of its own.
class ZQNavigationBarBackground : public UIView {
    Q_OBJECT
public:
    static inline const QColor color{40, 44, 51};
    static constexpr double barAreaHeight = 64; // with the status bar

    // Whether the page lies in a navigation controller, by itself or in one container.
    static bool suits(const UIViewController& page);
    // A new one in the view of such a page, drawn above all that the page has.
    static Ref<UIView> addTo(UIViewController& page);
};
