#pragma once

#include "platform/ui/CALayer.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/drawing/LayerRenderer.h"

// What the screen shows on an ordinary desktop display, which has one pixel a point.
inline QImage deskPicture(const UIWindow& window) {
    UIScreen::mainScreen().settle();
    static LayerRenderer renderer(*window.layer()->superlayer(), 1);
    static QImage frame;
    renderer.update(frame);
    return frame;
}
