/*
 * Keeps the mark as a value attached to the view itself, without a list of views.
 */
#include "platform/ui/input/SwallowedTouches.h"

#include "platform/ui/UIView.h"

namespace {
const QByteArray swallowing = "swallowsTouches";
}

void setSwallowsTouches(UIView& view, bool swallows) { view.attach(swallowing, swallows); }
bool isSwallowingTouches(const UIView& view) { return view.attached(swallowing).toBool(); }
