/*
 * Climbs the responder chain from the next responder on, so a controller that is passed in never
 * finds itself.
 */
#include "app/ZQFramework/Category/UIView/ViewController.h"

UIViewController* viewController(const UIResponder* view) {
    UIResponder* next = view->nextResponder();
    while (next && !qobject_cast<UIViewController*>(next))
        next = next->nextResponder();
    return static_cast<UIViewController*>(next);
}
