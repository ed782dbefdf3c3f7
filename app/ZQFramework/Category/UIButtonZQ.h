#pragma once

#include "platform/ui/UIButton.h"

// As large as its image. The images for other states are named where there are any.
Ref<UIButton> buttonWithImageNames(const QString& normal, const QString& highlighted = {},
                                   const QString& selected = {});
// With an action on a tap, which is anything that UIControl::addTarget takes.
template <typename Target, typename Function>
Ref<UIButton> buttonWithNormalImageName(const QString& normal, const QString& highlighted,
                                        const QString& selected, Target* target, Function action) {
    const auto button = buttonWithImageNames(normal, highlighted, selected);
    button->addTarget(target, std::move(action), UIControl::TouchUpInside);
    return button;
}
