#pragma once

// How a content moves on along one axis after it was let go: a function of time. Speeds are in points per
// second.
class ScrollMotion {
public:
    // How fast a content is drawn to where it must be.
    static constexpr double bounceStiffness = 10;
    static constexpr double pageStiffness = 18;

    ScrollMotion() = default; // rests at 0
    // Slows down by the rate (what is left of the speed after a millisecond). At an end of its range it
    // swings out and back, or stops when it does not bounce.
    static ScrollMotion gliding(double from, double velocity, double rate, double first, double last,
                                bool bounces);
    // Comes to rest at the target without passing it; as slowly as the rate allows when it is fast enough.
    static ScrollMotion settling(double from, double velocity, double target, double rate, double stiffness);

    // Where a content comes to rest that nothing stops.
    static double restOf(double from, double velocity, double rate);

    double at(double time) const;
    double velocityAt(double time) const;
    double target() const { return target_; }
    double duration() const; // until the eye sees no more movement
    void shift(double distance);

private:
    void swing(double from, double velocity, double to, double stiffness);

    double from = 0;
    double velocity = 0;
    double slowing = 1;  // of the glide, per second
    double glideEnd = 0; // from this time on it swings
    double target_ = 0;
    double stiffness = 0; // of the swing; 0: it stops at once
    double swingOut = 0;  // from the target
    double swingSpeed = 0;
};
