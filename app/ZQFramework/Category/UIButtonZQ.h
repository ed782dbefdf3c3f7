#pragma once

#include "platform/ui/UIButton.h"

// Buttons with an action on a tap. The action is anything that UIControl::addTarget takes.
template <typename Target, typename Function>
Ref<UIButton> buttonWithTarget(Target* target, Function action) {
    const auto button = UIButton::buttonWithType(UIButton::Custom);
    button->addTarget(target, std::move(action), UIControl::TouchUpInside);
    return button;
}

// As large as its image. The images for other states are named where there are any.
Ref<UIButton> buttonWithImageNames(const QString& normal, const QString& highlighted = {},
                                   const QString& selected = {});
template <typename Target, typename Function>
Ref<UIButton> buttonWithNormalImageName(const QString& normal, const QString& highlighted,
                                        const QString& selected, Target* target, Function action) {
    const auto button = buttonWithImageNames(normal, highlighted, selected);
    button->addTarget(target, std::move(action), UIControl::TouchUpInside);
    return button;
}
