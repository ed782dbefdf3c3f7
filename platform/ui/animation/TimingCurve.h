#pragma once

#include <QPointF>

// How far a movement has come (0 to 1, a spring beyond) at a part of its time (0 to 1).
class TimingCurve {
public:
    TimingCurve() : TimingCurve({0.25, 0.1}, {0.25, 1}) {}
    TimingCurve(QPointF control1, QPointF control2) : control1(control1), control2(control2) {}

    static TimingCurve linear() { return {{0, 0}, {1, 1}}; }
    static TimingCurve easeIn() { return {{0.42, 0}, {1, 1}}; }
    static TimingCurve easeOut() { return {{0, 0}, {0.58, 1}}; }
    static TimingCurve easeInOut() { return {{0.42, 0}, {0.58, 1}}; }
    // Damping 1 comes to rest without swinging; the velocity is in whole distances per duration.
    static TimingCurve spring(double damping, double velocity);

    double at(double time) const;

private:
    QPointF control1;
    QPointF control2;
    double damping = 0; // 0: no spring
    double velocity = 0;
};
