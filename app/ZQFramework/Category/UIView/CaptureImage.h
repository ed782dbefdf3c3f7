#pragma once

#include "platform/ui/UIImage.h"
#include "platform/ui/UIView.h"

// What the view shows now, at the screen's scale.
UIImage captureImage(const UIView* view);
UIImage captureImageInRect(const UIView* view, const QRectF& rect); // in the view's coordinates
UIImage imageFromView(const UIView* view);  // opaque: black where the view shows nothing
QByteArray snapshotPDF(const UIView* view); // a document of one page
