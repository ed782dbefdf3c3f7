/*
 * Works out what a layer shows at a moment. First the time becomes a part of the way, with
 * repeats, the way back and the curve; then that part becomes a value, which is set as the layer's
 * shown value. A group turns its own part back into seconds, so that its animations can each do
 * the same with their own times.
 */
#include "platform/ui/CAAnimation.h"

#include "platform/ui/CALayer.h"
#include "platform/ui/animation/Interpolation.h"

#include <cmath>

// With a delay of 1, a duration of 2, the way back and 3 repeats: 1 + 2 * 2 * 3 = 13 seconds.
double CAAnimation::totalDuration() const { return delay + duration * (autoreverses ? 2 : 1) * repeatCount; }

double CAAnimation::partAt(double time) const {
    // The time starts after the delay, so a negative one is still waiting. Without a duration the
    // end is reached at once, and nothing is divided by 0.
    if (duration <= 0 || time < 0) return time < 0 ? 0 : 1;
    const double rounds = time / duration, lastRound = (autoreverses ? 2 : 1) * repeatCount;
    if (rounds >= lastRound)
        return autoreverses ? 0 : timing.at(repeatCount == std::floor(repeatCount) ? 1 : 0.5);
    // With a duration of 2 and the way back, 3.5 seconds are 1.75 rounds: the second round is odd,
    // so 0.75 turns into 0.25.
    const double part = rounds - std::floor(rounds);
    const bool isOnTheWayBack = autoreverses && int64_t(rounds) % 2 == 1;
    return timing.at(isOnTheWayBack ? 1 - part : part);
}

void CABasicAnimation::show(CALayer& layer, double part) const {
    const QVariant start = from.isValid() ? from : layer.shownValue(keyPath);
    const QVariant end = to.isValid() ? to : layer.shownValue(keyPath);
    layer.setShownValue(keyPath, valueBetween(start, end, part));
}

void CAKeyframeAnimation::show(CALayer& layer, double part) const {
    if (!path.isEmpty()) {
        layer.setShownValue(keyPath, path.pointAtPercent(std::clamp(part, 0.0, 1.0)));
        return;
    }
    if (values.isEmpty()) return;
    const int last = values.size() - 1;
    const auto timeOf = [&](int index) {
        // Five values without times stand at 0, 0.25, 0.5, 0.75 and 1.
        return index < keyTimes.size() ? keyTimes[index] : last > 0 ? double(index) / last : 0;
    };
    int next = 1;
    while (next < last && timeOf(next) <= part)
        ++next;
    if (last == 0) {
        layer.setShownValue(keyPath, values.first());
        return;
    }
    const double start = timeOf(next - 1), length = timeOf(next) - start;
    // Two values at the same time make a jump to the later one.
    const double inside = length > 0 ? (part - start) / length : 1;
    layer.setShownValue(keyPath, valueBetween(values[next - 1], values[next], std::clamp(inside, 0.0, 1.0)));
}

void CAAnimationGroup::show(CALayer& layer, double part) const {
    for (const Ref<CAAnimation>& animation : animations) {
        // A group of 2 seconds at part 0.5 is at second 1; an animation with a delay of 0.4 is
        // then 0.6 seconds along.
        const double time = part * duration - animation->delay;
        if (time >= 0 || animation->showsFirstValueEarly) animation->show(layer, animation->partAt(time));
    }
}

void CATransition::show(CALayer& layer, double part) const { layer.setShownValue("transition", part); }

#include "moc_CAAnimation.cpp"
