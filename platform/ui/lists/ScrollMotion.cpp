/*
 * Describes scrolling after release as a glide whose speed decays exponentially until glideEnd,
 * followed by a swing that settles at the target without oscillating. gliding and settling only
 * choose the parameters; at and velocityAt evaluate them for any time, so no state advances
 * between frames. A glideEnd equal to longest marks a motion that is all glide.
 */
#include "platform/ui/lists/ScrollMotion.h"

#include <algorithm>
#include <cmath>

namespace {
constexpr double unseen = 0.25; // points
constexpr double longest = 10;  // seconds

// From the share of speed left after a millisecond to a decay per second: 0.998 gives about 2. The
// rate must lie between 0 and 1, as 1 would give a divisor of zero.
double slowingOf(double rate) { return -1000 * std::log(rate); }
}

double ScrollMotion::restOf(double from, double velocity, double rate) {
    return from + velocity / slowingOf(rate);
}

ScrollMotion ScrollMotion::gliding(double from, double velocity, double rate, double first, double last,
                                   bool bounces) {
    ScrollMotion motion;
    motion.from = from;
    motion.velocity = velocity;
    motion.slowing = slowingOf(rate);
    const double rest = restOf(from, velocity, rate);
    // When the range is reversed, first serves as both ends, since clamp needs them in order.
    const double edge = std::clamp(rest, first, std::max(first, last));
    motion.target_ = edge;
    if (edge == rest) {
        motion.glideEnd = longest;
        return motion;
    }
    // The share of the glide's way done at the edge: from 0 towards 500 with the edge at 300 it is
    // 0.6. At a slowing of 2 that takes -ln(0.4) / 2, about 0.46 seconds, and 0.4 of the speed is
    // left for the swing. Zero velocity would divide by zero.
    const double part = velocity == 0 ? -1 : (edge - from) / (rest - from);
    const bool isOutside = part < 0 || part >= 1; // and does not come back by itself
    if (!isOutside) motion.glideEnd = -std::log(1 - part) / motion.slowing;
    const double speed = velocity * std::exp(-motion.slowing * motion.glideEnd);
    motion.swing(isOutside ? from : edge, speed, edge, bounces ? bounceStiffness : 0);
    return motion;
}

ScrollMotion ScrollMotion::settling(double from, double velocity, double target, double rate,
                                    double stiffness) {
    ScrollMotion motion;
    motion.from = from;
    motion.velocity = velocity;
    motion.target_ = target;
    // The decay with which a glide would stop exactly at the target. It is negative when moving
    // away from it, and small when too slow; both lead to the swing.
    const double slowing = target == from ? 0 : velocity / (target - from);
    if (slowing < std::min(0.7 * slowingOf(rate), stiffness)) {
        motion.swing(from, velocity, target, stiffness);
        return motion;
    }
    motion.slowing = slowing;
    motion.glideEnd = longest;
    return motion;
}

void ScrollMotion::swing(double start, double speed, double to, double newStiffness) {
    target_ = to;
    stiffness = newStiffness;
    if (stiffness == 0) return;
    swingOut = start - to;
    // Chosen so that the swing starts with the given speed: the derivative at time 0 is swingSpeed
    // - stiffness * swingOut.
    swingSpeed = speed + stiffness * swingOut;
}

double ScrollMotion::at(double time) const {
    if (time < glideEnd) return from + velocity / slowing * (1 - std::exp(-slowing * time));
    const double swinging = time - glideEnd;
    return target_ + (swingOut + swingSpeed * swinging) * std::exp(-stiffness * swinging);
}

double ScrollMotion::velocityAt(double time) const {
    if (time < glideEnd) return velocity * std::exp(-slowing * time);
    const double swinging = time - glideEnd;
    return (swingSpeed - stiffness * (swingOut + swingSpeed * swinging)) * std::exp(-stiffness * swinging);
}

double ScrollMotion::duration() const {
    if (glideEnd == longest) {
        // The way left shrinks exponentially, so the time can be solved for: 500 points at a
        // slowing of 2 take ln(2000) / 2, about 3.8 seconds.
        const double way = std::abs(velocity / slowing);
        return way <= unseen ? 0 : std::min(longest, std::log(way / unseen) / slowing);
    }
    double swinging = 0;
    // The swing's end is searched for frame by frame, using an upper bound of its distance so that
    // passing through the target does not end it early.
    while (swinging < longest &&
           (std::abs(swingOut) + std::abs(swingSpeed) * swinging) * std::exp(-stiffness * swinging) > unseen)
        swinging += 1.0 / 60;
    return glideEnd + swinging;
}

void ScrollMotion::shift(double distance) {
    // swingOut is relative to the target and needs no shift.
    from += distance;
    target_ += distance;
}
