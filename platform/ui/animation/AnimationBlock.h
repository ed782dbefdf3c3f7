#pragma once

#include "platform/ui/UIView.h"

// The changes that one call of UIView::animate sets in motion, with one time and one end.
class AnimationBlock : public std::enable_shared_from_this<AnimationBlock> {
public:
    AnimationBlock(double duration, double delay, const TimingCurve& timing, UIView::AnimationOptions options,
                   const UIView::Completion& completion);

    static AnimationBlock* current(); // null outside, and where animations are switched off

    void run(const UIView::Changes& changes);
    void move(CALayer& layer, const QByteArray& key, const QVariant& from, const QVariant& to);
    void add(CALayer& layer, const Ref<CAAnimation>& animation, const QString& key);

private:
    void oneEnded(bool finished);
    void end();

    double duration;
    double delay;
    TimingCurve timing;
    UIView::AnimationOptions options;
    UIView::Completion completion;
    int underWay = 0;
    bool allFinished = true;
};
