/*
 * Turns a part of the time into a part of the way. The ends are fixed at 0 and 1; between them
 * at() follows a spring if damping is above 0, else a Bézier curve whose x is time and whose y is
 * the way.
 */
#include "platform/ui/animation/TimingCurve.h"

#include <algorithm>
#include <cmath>

namespace {
// One coordinate of a curve from 0 to 1.
double bezier(double control1, double control2, double t) {
    const double rest = 1 - t;
    return 3 * rest * rest * t * control1 + 3 * rest * t * t * control2 + t * t * t;
}

// A spring that has practically come to rest at 1.
double springAt(double damping, double velocity, double time) {
    if (damping >= 1) {
        // Without swinging, the formula below would divide by a swing of 0.
        const double frequency = 9.2;
        return 1 - (1 + (frequency - velocity) * time) * std::exp(-frequency * time);
    }
    // Dividing by the damping keeps the decay the same for every spring; less damping only swings
    // faster.
    const double decay = 6.9, frequency = decay / damping;
    const double swing = frequency * std::sqrt(1 - damping * damping);
    return 1 - std::exp(-decay * time) *
                   (std::cos(swing * time) + (decay - velocity) / swing * std::sin(swing * time));
}
}

TimingCurve TimingCurve::spring(double damping, double velocity) {
    TimingCurve curve;
    // The lower limit keeps the damping above 0, which would mean no spring.
    curve.damping = std::clamp(damping, 0.05, 1.0);
    curve.velocity = velocity;
    return curve;
}

double TimingCurve::at(double time) const {
    if (time <= 0) return 0;
    if (time >= 1) return 1;
    if (damping > 0) return springAt(damping, velocity, time);
    if (control1.x() == control1.y() && control2.x() == control2.y()) return time;

    // Looks for the t at which x equals the time, by halving. For easeIn at 0.5, x is 0.66, too
    // far, so t goes on to 0.25.
    double low = 0, high = 1, t = time;
    for (int step = 0; step < 30; ++step) {
        const double x = bezier(control1.x(), control2.x(), t);
        if (std::abs(x - time) < 1e-6) break;
        (x < time ? low : high) = t;
        t = (low + high) / 2;
    }
    return bezier(control1.y(), control2.y(), t);
}
