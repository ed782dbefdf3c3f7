#pragma once

#include "platform/ui/UILabel.h"

// One line of text that, when it is too long, runs through to the left again and again.
class MarqueeLabel : public UILabel {
    Q_OBJECT
    Q_PROPERTY(double scrollDuration MEMBER scrollDuration)
    Q_PROPERTY(double fadeLength MEMBER fadeLength)
    Q_PROPERTY(double gap MEMBER gap)
public:
    MarqueeLabel() : MarqueeLabel(QRectF()) {}
    explicit MarqueeLabel(const QRectF& frame);

    // These hold from the next text on.
    double scrollDuration = 7; // seconds for one round
    double fadeLength = 0;     // at both edges
    double gap = 30;           // between the text and its repetition

    bool isScrolling() const { return bool(track); }

    void setFont(const UIFont& font) override;
    void setTextColor(const QColor& color) override;
    void layoutSubviews() override;
    void didMoveToWindow() override { restart(); }
    void drawTextInRect(QPainter& painter, const QRectF& rect) override;

private:
    void restart();
    void run(double textWidth);
    void fadeEdges();

    Ref<UIView> track; // holds the text twice
    QSizeF trackedSize;
};
