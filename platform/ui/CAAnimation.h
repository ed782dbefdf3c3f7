#pragma once

#include "platform/core/Object.h"
#include "platform/ui/animation/TimingCurve.h"

#include <QImage>
#include <QPainterPath>
#include <QVariant>

#include <functional>
#include <limits>

class CALayer;

// Changes what a layer shows for a while; the layer's own values stay as they are.
// Key paths are the layer's properties, and "position.x", "position.y", "transform.translation.x", ".y",
// "transform.rotation", "transform.scale", ".x" and ".y".
class CAAnimation : public Object {
    Q_OBJECT
public:
    static constexpr double endless = std::numeric_limits<double>::infinity();

    double duration = 0.25;
    double delay = 0;
    double repeatCount = 1;
    bool autoreverses = false;
    bool removedOnCompletion = true; // otherwise the last value stays on show until the animation is removed
    bool showsFirstValueEarly = false; // during the delay
    bool blocksTouches = false;        // views that are on the move take none
    TimingCurve timing = TimingCurve::linear();
    std::function<void(bool finished)> completion;

    // Sets the layer's shown values for a part (0 to 1) of the duration.
    virtual void show(CALayer& layer, double part) const = 0;
    double totalDuration() const;     // with its delay and repeats
    double partAt(double time) const; // how far it has come, by its curve
};

class CABasicAnimation : public CAAnimation {
    Q_OBJECT
public:
    CABasicAnimation(const QByteArray& keyPath, const QVariant& from, const QVariant& to)
        : keyPath(keyPath), from(from), to(to) {}

    QByteArray keyPath;
    QVariant from; // without a value: the layer's own
    QVariant to;

    void show(CALayer& layer, double part) const override;
};

class CAKeyframeAnimation : public CAAnimation {
    Q_OBJECT
public:
    explicit CAKeyframeAnimation(const QByteArray& keyPath, const QVariantList& values = {})
        : keyPath(keyPath), values(values) {}

    QByteArray keyPath;
    QVariantList values;
    QList<double> keyTimes; // from 0 to 1, one for each value; evenly spread without them
    QPainterPath path;      // in place of values, for positions

    void show(CALayer& layer, double part) const override;
};

// Several animations with one time; each keeps its own delay and duration inside it.
class CAAnimationGroup : public CAAnimation {
    Q_OBJECT
public:
    QList<Ref<CAAnimation>> animations;

    void show(CALayer& layer, double part) const override;
};

// From a picture of how the layer looked to what it is now.
class CATransition : public CAAnimation {
    Q_OBJECT
public:
    enum Type { Fade, MoveIn, Push, Reveal, FlipFromLeft, FlipFromRight, CurlUp, CurlDown };
    enum Direction { FromLeft, FromRight, FromTop, FromBottom };

    explicit CATransition(Type type = Fade, Direction direction = FromRight)
        : type(type), direction(direction) {}

    Type type;
    Direction direction;
    QImage before; // the layer as it was

    void show(CALayer& layer, double part) const override;
    // Draws the moment from pictures of the whole layer.
    void draw(QPainter& painter, const QRectF& bounds, const QImage& after, double part) const;
    static QImage faded(QImage image, double opacity);
};
