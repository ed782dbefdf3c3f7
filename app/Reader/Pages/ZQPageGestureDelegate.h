#pragma once

#include "platform/ui/UIGestureRecognizer.h"

// Asked by a page of fixed layout before a gesture begins on it.
class ZQPageGestureDelegate : public UIGestureRecognizerDelegate {
public:
    virtual bool ZQGestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) = 0;
};
