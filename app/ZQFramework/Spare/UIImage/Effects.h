/*
 * Declares image effects that take an image and give back the result, leaving the argument alone.
 * The corners are bit flags that can be joined with |.
 */
#pragma once

#include "platform/ui/UIImage.h"

// Round corners and blurs. Each answers a new image. Any thread.

enum UIRectCorner { CornerTopLeft = 1, CornerTopRight = 2, CornerBottomLeft = 4, CornerBottomRight = 8 };
// The four flags together: 1 + 2 + 4 + 8.
inline constexpr int allCorners = 15;

UIImage imageByRoundCornerRadius(const UIImage& image, double radius, int corners, double borderWidth,
                                 const QColor& borderColor, Qt::PenJoinStyle borderLineJoin);
// Rounds all corners. A third argument here is the border's width, not the corners, and the border
// shows only with a valid colour.
UIImage imageByRoundCornerRadius(const UIImage& image, double radius, double borderWidth = 0,
                                 const QColor& borderColor = {});

UIImage imageByGrayscale(const UIImage& image);
UIImage imageByBlurSoft(const UIImage& image);
UIImage imageByBlurLight(const UIImage& image);
UIImage imageByBlurExtraLight(const UIImage& image);
UIImage imageByBlurDark(const UIImage& image);
// The tint's own alpha is replaced by 0.6.
UIImage imageByBlurWithTint(const UIImage& image, const QColor& tintColor);

UIImage blurImageWithRadius(const UIImage& image, double radius); // Gaussian; the radius counts pixels
