#pragma once

#include "app/ZQ50UI/Popup/ZQPopUpViewController.h"

// Shows a page as a panel at the screen's lower edge.
inline void showShelfPanel(UIViewController* presenter, const Ref<UIViewController>& panel) {
    constexpr double height = 350;
    setPopUpPosition(panel.get(), PopUpPosition::Bottom);
    setPopUpViewSize(panel.get(), {presenter->view()->width(), height});
    showPopUpViewController(presenter, panel, PopUpAnimation::FromBottom);
}
