/*
 * Turns changes of layer values made inside a block of code into animations, and reports once when
 * all of them have ended. While run calls the changes, currentBlock points to the block;
 * startMoving hands each change to it, and move or add puts an animation on the layer. underWay
 * counts the animations still to end, plus one for the run itself. This state is shared by all
 * views and relies on use from one thread.
 */
#include "platform/ui/animation/AnimationBlock.h"

#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/animation/LayerAnimator.h"

#include <utility>

namespace {
AnimationBlock* currentBlock = nullptr;
bool animationsEnabled = true;

TimingCurve curveOf(UIView::AnimationOptions options) {
    switch (int(options) & UIView::CurveMask) {
    case UIView::CurveEaseIn:
        return TimingCurve::easeIn();
    case UIView::CurveEaseOut:
        return TimingCurve::easeOut();
    case UIView::CurveLinear:
        return TimingCurve::linear();
    // Options without a curve end up here too.
    default:
        return TimingCurve::easeInOut();
    }
}

void runBlock(double duration, double delay, const TimingCurve& timing, UIView::AnimationOptions options,
              const UIView::Changes& changes, const UIView::Completion& completion) {
    std::make_shared<AnimationBlock>(duration, delay, timing, options, completion)->run(changes);
}
}

AnimationBlock::AnimationBlock(double duration, double delay, const TimingCurve& timing,
                               UIView::AnimationOptions options, const UIView::Completion& completion)
    : duration(duration), delay(delay), timing(timing), options(options), completion(completion) {}

// With animations off, changes made in a block take effect at once, yet run still reports the
// block's end.
AnimationBlock* AnimationBlock::current() { return animationsEnabled ? currentBlock : nullptr; }

void AnimationBlock::run(const UIView::Changes& changes) {
    // A block without duration and delay sets null, so its changes don't animate even inside an
    // animated outer block. The outer one is put back afterwards.
    AnimationBlock* outer = std::exchange(currentBlock, duration > 0 || delay > 0 ? this : nullptr);
    ++underWay; // so that it can't end while changes are still being made
    if (changes) changes();
    currentBlock = outer;
    // Also a change that moves nothing reports its end in a later turn.
    if (--underWay == 0)
        AnimationClock::shared().after(0, nullptr, [block = shared_from_this()] { block->end(); });
}

void AnimationBlock::move(CALayer& layer, const QByteArray& key, const QVariant& from, const QVariant& to) {
    // A value going from 0 that is set to 10 and then to 20 in one block keeps a single animation,
    // from 0 to 20, and is counted once.
    for (const auto& running : layer.animations) {
        if (running->block != this || running->key != QString::fromLatin1(key)) continue;
        static_cast<CABasicAnimation*>(running->animation.get())->to = to; // set twice in one block
        return;
    }
    add(layer, make<CABasicAnimation>(key, from, to), key);
}

void AnimationBlock::add(CALayer& layer, const Ref<CAAnimation>& animation, const QString& key) {
    animation->duration = duration;
    animation->delay = delay;
    animation->timing = timing;
    animation->showsFirstValueEarly = true;
    animation->blocksTouches = !options.testFlag(UIView::AllowUserInteraction);
    animation->autoreverses = options.testFlag(UIView::Autoreverse);
    if (options.testFlag(UIView::Repeat)) animation->repeatCount = CAAnimation::endless;
    animation->completion = [block = shared_from_this()](bool finished) { block->oneEnded(finished); };
    // Counted before the layer gets the animation, so that its end always finds its own count.
    ++underWay;
    layer.addAnimation(animation, key);
    for (const auto& running : layer.animations) {
        // Lets move recognise the animation when the same block sets the value again.
        if (running->animation == animation) running->block = this;
    }
}

void AnimationBlock::oneEnded(bool finished) {
    // One animation that didn't finish is enough for the completion to get false.
    allFinished &= finished;
    if (--underWay == 0) end();
}

void AnimationBlock::end() {
    // Emptied before the call, so the completion can't run twice and what it captured is let go
    // afterwards.
    if (completion) std::exchange(completion, nullptr)(allFinished);
}

bool CALayer::changesAreAnimated() { return AnimationBlock::current(); }

void CALayer::startMoving(const char* key, const QVariant& from, const QVariant& to) {
    // Starts from what is on the screen: a value on its way from 0 to 100 and shown at 40 turns
    // round at 40 instead of jumping. The next line needs a current block, so changesAreAnimated
    // must be true.
    const QVariant onShow = shownValues.value(key, from);
    AnimationBlock::current()->move(*this, key, onShow, to);
}

bool UIView::isInAnimation() { return AnimationBlock::current(); }
bool UIView::areAnimationsEnabled() { return animationsEnabled; }
void UIView::setAnimationsEnabled(bool enabled) { animationsEnabled = enabled; }

void UIView::performWithoutAnimation(const Changes& changes) {
    // Restores the former setting instead of true, so calls can be nested.
    const bool wereEnabled = std::exchange(animationsEnabled, false);
    changes();
    animationsEnabled = wereEnabled;
}

void UIView::animate(double duration, const Changes& changes, const Completion& completion) {
    animate(duration, 0, {}, changes, completion);
}

void UIView::animate(double duration, double delay, AnimationOptions options, const Changes& changes,
                     const Completion& completion) {
    runBlock(duration, delay, curveOf(options), options, changes, completion);
}

void UIView::animateWithSpring(double duration, double delay, double damping, double velocity,
                               AnimationOptions options, const Changes& changes,
                               const Completion& completion) {
    // The spring takes the place of any curve in the options.
    runBlock(duration, delay, TimingCurve::spring(damping, velocity), options, changes, completion);
}

void UIView::transition(UIView* view, double duration, AnimationOptions options, const Changes& changes,
                        const Completion& completion) {
    static const QHash<int, CATransition::Type> types{{TransitionCrossDissolve, CATransition::Fade},
                                                      {TransitionFlipFromLeft, CATransition::FlipFromLeft},
                                                      {TransitionFlipFromRight, CATransition::FlipFromRight},
                                                      {TransitionCurlUp, CATransition::CurlUp},
                                                      {TransitionCurlDown, CATransition::CurlDown}};
    const auto type = types.constFind(int(options) & TransitionMask);
    animate(
        duration, 0, options,
        [&] {
            // Without a known type the changes run as in a plain animated block; an empty view has
            // no picture to blend.
            if (type == types.constEnd() || !isInAnimation() || view->size().isEmpty()) {
                changes();
                return;
            }
            auto transition = make<CATransition>(*type);
            // The picture has to be taken before the changes, while the old content is still
            // there.
            transition->before = CATransition::faded(view->snapshotImage(), view->alpha());
            AnimationBlock* block = AnimationBlock::current();
            // The new content and its layout take their final state at once, so that only the
            // transition moves.
            performWithoutAnimation([&] {
                changes();
                view->layoutIfNeeded();
            });
            block->add(*view->layer(), transition, "transition");
        },
        completion);
}
