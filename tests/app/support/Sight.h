#pragma once

#include "tests/app/support/Target.h"

#include <QList>
#include <QRectF>

class UIScrollView;

// What a person sees on the screen at this moment: not what is hidden, scrolled away or covered.
class Sight {
public:
    struct Spot {
        UIView* view;
        QRectF rect; // of the screen; the part that is not cut off
        QString text;
        bool isWritten = true; // not only an accessibility label
    };
    enum Purpose { ToSee, ToTouch };

    Sight();

    const QList<Spot>& views() const { return views_; } // back to front
    QList<Spot> texts() const;                          // in reading order
    QList<UIScrollView*> lists() const;                 // those that a finger can scroll, the largest first
    std::optional<Spot> find(const Target& target, Purpose purpose) const;

    static void sortForReading(QList<Spot>& spots);

private:
    void add(UIView* view, const QRectF& clip, double opacity);
    void addTexts(const Spot& spot);
    QList<Spot> matches(const QString& text, Purpose purpose) const;

    QList<Spot> views_, texts_;
};
