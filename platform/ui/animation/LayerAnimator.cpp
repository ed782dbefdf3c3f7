/*
 * Moves the animations of all listed layers on. The list holds bare pointers, so a layer must be
 * taken out with remove() before it is destroyed; the animations themselves are kept by their
 * layers. For each tick of the clock step() has every layer show its values, and only then calls
 * the completions, which may change layers freely.
 */
#include "platform/ui/animation/LayerAnimator.h"

#include "platform/ui/CALayer.h"
#include "platform/ui/animation/AnimationClock.h"

#include <cmath>

LayerAnimator& LayerAnimator::shared() {
    static LayerAnimator animator;
    return animator;
}

void LayerAnimator::add(CALayer* layer) {
    if (!layers.contains(layer)) layers.append(layer);
    AnimationClock::shared().wake();
}

bool LayerAnimator::isIdle() const {
    for (const CALayer* layer : layers) {
        for (const auto& running : layer->animations) {
            // An endless animation has an infinite duration and does not count.
            if (std::isfinite(running->animation->totalDuration())) return false;
        }
    }
    return true;
}

// Moves the start back instead of stopping anything: at part 0.25 of 2 s it lies 0.5 s ago. The
// next step shows that, and time then runs on from there.
void LayerAnimator::hold(CALayer& root, double part) {
    const double now = AnimationClock::shared().now();
    for (const auto& running : root.animations)
        running->start = now - part * running->animation->totalDuration();
    for (const Ref<CALayer>& layer : root.sublayers_)
        hold(*layer, part);
}

void LayerAnimator::drop(CALayer& root) {
    for (const Ref<CALayer>& layer : QList(root.sublayers_))
        drop(*layer);
    root.removeAllAnimations();
}

void LayerAnimator::step(double now) {
    QList<Ref<CAAnimation>> ended;
    // A copy, because show() takes layers without animations out of the list.
    for (CALayer* layer : QList(layers))
        show(*layer, now, ended);
    for (const Ref<CAAnimation>& animation : ended) {
        // Emptied before the call, so an animation that stays on its layer does not report its end
        // again.
        if (animation->completion) std::exchange(animation->completion, nullptr)(true);
    }
}

void LayerAnimator::show(CALayer& layer, double now, QList<Ref<CAAnimation>>& ended) {
    const bool finishesAtOnce = AnimationClock::shared().finishesAtOnce();
    layer.clearShownValues();
    for (size_t index = 0; index < layer.animations.size();) {
        const RunningAnimation& running = *layer.animations[index];
        // Its own reference, since erasing below destroys the entry that running refers to.
        const Ref<CAAnimation> animation = running.animation;
        const double whole = animation->totalDuration();
        double time = now - running.start - animation->delay;
        // An endless animation has no end to jump to, so it shows its beginning.
        if (finishesAtOnce) time = std::isfinite(whole) ? whole : 0;
        const bool isOver = time >= whole - animation->delay;

        if (isOver && animation->removedOnCompletion) {
            ended.append(animation);
            // The next animation moves up to this index, so the index stays.
            layer.animations.erase(layer.animations.begin() + index);
            continue;
        }
        if (time >= 0 || animation->showsFirstValueEarly) animation->show(layer, animation->partAt(time));
        if (isOver && animation->completion) ended.append(animation);
        ++index;
    }
    if (layer.animations.empty()) layers.removeOne(&layer);
}
