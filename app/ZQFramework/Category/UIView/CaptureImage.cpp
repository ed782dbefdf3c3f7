/*
 * Wraps the view's snapshot in an image that carries the screen's scale.
 */
#include "app/ZQFramework/Category/UIView/CaptureImage.h"

UIImage captureImage(const UIView* view) { return UIImage(view->snapshotImage(), UIImage::screenScale); }
