#pragma once

#include "platform/ui/UIWindow.h"

// Darkens the screen behind a panel. There is one, so at most one panel at a time.
class ZQDarkCoverView : public UIView {
    Q_OBJECT
public:
    static ZQDarkCoverView& sharedZQDarkCoverView(); // dark again, however it was left

    Ref<UIView> popView;                   // the panel that lies over it
    bool isEditY = false;                  // the panel makes room for the keyboard
    std::function<void()> touchBeganBlock; // a touch beside the panel

    void touchesBegan(const UITouches& touches, const UIEvent& event) override;
    void touchesEnded(const UITouches&, const UIEvent&) override {}
};

// Panels over the dark cover: sheets from the bottom edge, and boxes in the middle, which keep clear of the
// keyboard. A touch beside the panel closes it. A panel that is shown while another one is there takes its
// place.
void showBottomPopView(UIWindow* window, const Ref<UIView>& panel);
void dismissBottomPopView(UIWindow* window, UIView* panel);
void showMiddlePopView(UIWindow* window, const Ref<UIView>& panel);
void dismissMiddlePopView(UIWindow* window, UIView* panel);

// Hides the panel for a while, and shows it again.
void hidePopView();
void showPopView();
