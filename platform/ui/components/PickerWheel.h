#pragma once

#include "platform/core/Subscription.h"
#include "platform/ui/UIFont.h"
#include "platform/ui/UIPanGestureRecognizer.h"
#include "platform/ui/UIView.h"

// One wheel of a picker: rows on a drum that a finger turns and lets run on, until a row stands in the
// middle.
class PickerWheel : public UIView {
    Q_OBJECT
public:
    PickerWheel();

    int rowCount = 0;
    double rowHeight = 34;
    std::function<QString(int row)> title;
    std::function<void(int row)> chosen; // after a finger's turn only
    QColor textColor;

    int row() const { return chosenRow; }
    void turnTo(int row, bool animated);
    void reload();

    void drawRect(QPainter& painter, const QRectF& rect) override;
    bool wheelTurned(const UIWheelEvent& event) override;

private:
    void dragged();
    void tapped(const QPointF& point);
    void run(double to, double duration, bool byFinger);
    void setTurn(double turn);
    void drawRow(QPainter& painter, int row) const;

    double turn = 0; // in rows
    double turnAtStart = 0;
    int chosenRow = 0;
    Ref<UIPanGestureRecognizer> pan;
    Subscription clock;
};
