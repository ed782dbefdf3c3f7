#pragma once

#include "platform/ui/UIButton.h"

// A plain button with an action on a tap, which is anything that UIControl::addTarget takes.
template <typename Target, typename Function>
Ref<UIButton> buttonWithTarget(Target* target, Function action) {
    const auto button = UIButton::buttonWithType(UIButton::Custom);
    button->addTarget(target, std::move(action), UIControl::TouchUpInside);
    return button;
}
