#pragma once

#include "platform/core/Object.h"

// Tells when an open book is left: with its window, or in it, after some minutes without a touch; and when
// somebody is back.
class Absence : public Object {
    Q_OBJECT
public:
    Absence(); // somebody is there

    void noteTouches(); // it looks every few seconds by itself
    bool isOn() const { return isNoted; }
    Q_SIGNAL void hasBegun();
    Q_SIGNAL void hasEnded();

private:
    void begin();
    void comeBack(); // with the window
    void end();

    qint64 lastTouch; // in milliseconds since 1970
    bool isNoted = false;
};
