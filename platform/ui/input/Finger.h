#pragma once

#include <QPointF>

class UITouch;
class UIView;

// A finger on the screen, moved by a program: for tests and benchmarks. Points are in screen coordinates.
// Whole gestures take no real time: they advance the animation clock, by a frame for each step.
class Finger {
public:
    Finger() = default;
    ~Finger(); // lifts
    Finger(const Finger&) = delete;
    Finger& operator=(const Finger&) = delete;

    void press(const QPointF& point);
    void moveTo(const QPointF& point);
    void lift();
    void cancel(); // as when the system takes the touch away

    static void tap(const QPointF& point);
    static void tap(const UIView* view); // its middle
    // A steady movement that ends without or, as a flick, with its speed.
    static void drag(const QPointF& from, const QPointF& to, double seconds = 0.3);
    static void flick(const QPointF& from, const QPointF& to, double seconds = 0.1);

private:
    void glide(const QPointF& from, const QPointF& to, double seconds);

    UITouch* touch = nullptr;
};
