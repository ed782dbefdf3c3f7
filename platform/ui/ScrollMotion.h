#pragma once

// How a content moves on along one axis after it was let go: a function of time.
class ScrollMotion {
public:
    ScrollMotion() = default; // rests at 0
    // Slows down by the rate (what is left of the speed after a millisecond). At an end of its range it
    // swings back, or stops when it does not bounce. Speeds are in points per second.
    static ScrollMotion gliding(double from, double velocity, double rate, double first, double last,
                                bool bounces);
    // Comes to rest at the target, without passing it when it can.
    static ScrollMotion settling(double from, double velocity, double target, double stiffness);

    // Where content comes to rest that nothing stops.
    static double restOf(double from, double velocity, double rate);

    double at(double time) const;
    double velocityAt(double time) const;
    double target() const { return target_; }
    double duration() const { return duration_; } // until the eye sees no more movement
    void shift(double distance);                  // the content itself has moved below

private:
    double glideAt(double time) const;
    double swingAt(double time) const;

    double from = 0;
    double velocity = 0;
    double slowing = 0;  // of the glide, in 1/s; 0 without one
    double glideEnd = 0; // seconds; from here on it swings
    double swingFrom = 0;
    double swingVelocity = 0;
    double stiffness = 0; // 0: stops at once
    double target_ = 0;
    double duration_ = 0;
};
