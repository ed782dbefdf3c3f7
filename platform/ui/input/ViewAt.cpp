/*
 * Tries the windows from the last in the list to the first and returns the first view hit at the
 * screen point, else null.
 */
#include "platform/ui/input/ViewAt.h"

#include "platform/ui/UIApplication.h"
#include "platform/ui/UIWindow.h"

UIView* viewOnScreenAt(const QPointF& point) {
    const QList<UIWindow*>& windows = UIApplication::sharedApplication().windows();
    for (auto window = windows.rbegin(); window != windows.rend(); ++window) {
        if (UIView* view = (*window)->hitTest((*window)->convertPointFromView(point, nullptr))) return view;
    }
    return nullptr;
}
