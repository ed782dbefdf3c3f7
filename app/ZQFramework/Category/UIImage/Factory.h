#pragma once

#include "platform/ui/UIImage.h"

// One that stretches, such as a button's background, with one pixel a point.
UIImage imageWithColor(const QColor& color, const QSizeF& size = {1, 1});
