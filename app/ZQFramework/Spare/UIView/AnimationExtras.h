/*
 * Shorthands that flip a view's hidden flag, without any animation.
 */
#pragma once

#include "platform/ui/UIView.h"

inline void show(UIView* view) { view->setHidden(false); }
inline void hide(UIView* view) { view->setHidden(true); }
