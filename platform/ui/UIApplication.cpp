#include "platform/ui/UIApplication.h"

#include "platform/ui/UIWindow.h"

UIApplication& UIApplication::sharedApplication() {
    static auto* application = new UIApplication; // windows may still speak to it while the program ends
    return *application;
}

void UIApplication::endIgnoringInteractionEvents() { ignoring = std::max(0, ignoring - 1); }

UIResponder* UIApplication::keyResponder() const {
    if (UIResponder* responder = firstResponder()) return responder;
    return keyWindow_;
}

bool UIApplication::pressKey(QKeyEvent& event) {
    UIResponder* responder = keyResponder();
    return responder && responder->keyPressed(event);
}

bool UIApplication::releaseKey(QKeyEvent& event) {
    UIResponder* responder = keyResponder();
    return responder && responder->keyReleased(event);
}

bool UIApplication::typeText(QInputMethodEvent& event) {
    UIResponder* responder = keyResponder();
    return responder && responder->inputMethodTyped(event);
}

bool UIApplication::turnWheel(const UIWheelEvent& event) {
    if (isIgnoringInteractionEvents()) return false;
    for (auto window = windows_.rbegin(); window != windows_.rend(); ++window) {
        if (UIView* view = (*window)->hitTest((*window)->convertPointFromView(event.location, nullptr)))
            return view->wheelTurned(event);
    }
    return false;
}

#include "moc_UIApplication.cpp"
