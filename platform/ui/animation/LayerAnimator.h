#pragma once

#include "platform/ui/CAAnimation.h"

class CALayer;

// An animation on its way, as its layer keeps it.
struct RunningAnimation {
    Ref<CAAnimation> animation;
    QString key;
    double start;                // by the animation clock
    const void* block = nullptr; // the animation block that it belongs to
};

// Moves all animated layers on, frame by frame.
class LayerAnimator {
public:
    static LayerAnimator& shared();

    void add(CALayer* layer);
    void remove(CALayer* layer) { layers.removeOne(layer); }
    void step(double now);
    bool isIdle() const; // only endless animations run, or none
    // Shows the animations of a layer and of all below it at a part of their time; drops them.
    static void hold(CALayer& root, double part);
    static void drop(CALayer& root);
    bool isStill() const { return layers.isEmpty(); }

private:
    void show(CALayer& layer, double now, QList<Ref<CAAnimation>>& ended);

    QList<CALayer*> layers;
};
