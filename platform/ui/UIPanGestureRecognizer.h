#pragma once

#include "platform/ui/UIGestureRecognizer.h"

class UIPanGestureRecognizer : public UIGestureRecognizer {
    Q_OBJECT
    Q_PROPERTY(int minimumNumberOfTouches MEMBER minimumNumberOfTouches)
    Q_PROPERTY(int maximumNumberOfTouches MEMBER maximumNumberOfTouches)
public:
    using UIGestureRecognizer::UIGestureRecognizer;

    int minimumNumberOfTouches = 1;
    int maximumNumberOfTouches = 1 << 30;

    // Since the fingers came down, or since it was last set.
    QPointF translationInView(const UIView* view) const;
    void setTranslation(const QPointF& translation, const UIView* view);
    QPointF velocityInView(const UIView* view) const; // points per second

    void touchesBegan(const UITouches& touches, const UIEvent& event) override;
    void touchesMoved(const UITouches& touches, const UIEvent& event) override;
    void touchesEnded(const UITouches& touches, const UIEvent& event) override;
    void reset() override;

protected:
    // Whether a finger that has moved this far on the screen makes a pan.
    virtual bool isPan(const QPointF& movement) const;

private:
    struct Sample {
        double time;
        QPointF moved;
    };

    QPointF middle() const;

    QPointF moved; // on the screen, whichever fingers did it
    QPointF origin;
    QPointF last;
    QList<Sample> samples;
};
