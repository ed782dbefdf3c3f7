#pragma once

#include "platform/ui/UIImageView.h"

// A view takes touches this far outside of its bounds; below 0 it takes fewer.
inline void setTouchExtendInset(UIView* view, const UIEdgeInsets& insets) { view->touchOutsets = insets; }
inline UIEdgeInsets touchExtendInset(const UIView* view) { return view->touchOutsets * -1; }

// Up and down, weaker and weaker and then anew, until the animation "shake" is removed.
void shake(UIView* view, double amplitude);

// Hands over a copy with round corners, made off the main thread. Without a radius half the width is taken.
void zd_roundedImageWithCornerRadius(const UIImageView* view, double radius,
                                     std::function<void(const UIImage&)> completion);

// Shows the picture at the address with round corners.
inline constexpr double circleRadius = 2.2250738585072014e-308; // half the view's width
void zd_setImageWithURL(UIImageView* view, const QString& address, const QString& placeholderImage,
                        double radius);

// Takes on the superview's colour; a view that has it already becomes clear.
void makeBackgroundColorToSuperView(UIView* view);
