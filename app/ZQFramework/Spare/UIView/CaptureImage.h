#pragma once

#include "platform/ui/UIImage.h"
#include "platform/ui/UIView.h"

UIImage captureImageInRect(const UIView* view, const QRectF& rect); // in the view's coordinates
UIImage imageFromView(const UIView* view);  // opaque: black where the view shows nothing
QByteArray snapshotPDF(const UIView* view); // a document of one page
