/*
 * Makes a bar button item whose named image keeps its own colours instead of taking the tint.
 */
#pragma once

#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"

inline Ref<UIBarButtonItem> itemWithOriginalRenderingImageName(const QString& name) {
    return itemWithImage(UIImage::imageNamed(name).imageWithRenderingMode(UIImage::AlwaysOriginal));
}
