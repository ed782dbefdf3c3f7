#pragma once

#include "app/ZQ50UI/Widgets/ProgressArc.h"
#include "platform/ui/UILabel.h"

// An arc whose colour flows around the circle, clockwise from the top.
class ZQGraintCircleLayer : public CALayer {
public:
    ZQGraintCircleLayer(const QRectF& frame, const QColor& from, const QColor& to, double lineWidth,
                        double border);
    static QColor midColor(const QColor& from, const QColor& to, double progress);

    double percent() const { return arc->strokeEnd(); }
    void setPercent(double percent, bool animated); // an animation always begins at 0

private:
    const Ref<ProgressArc> arc;
};

// A disc with a share written in it, and drawn around it.
class ZQCircleProgressView : public UIView {
    Q_OBJECT
public:
    explicit ZQCircleProgressView(const QRectF& frame);

    // Set these before the first percent.
    QColor arcBgColor = Qt::white, arcStartColor, arcEndColor, fontColor = Qt::red;
    double arcWidth = 2;
    double arcBorder = 2; // from the edge to the arc's middle
    double fontSize = 14;

    double percent() const { return percent_; }
    void setPercent(double share); // it says 100% only when all is done
    void replay() { setPercent(percent_); }

    void setHidden(bool hidden) override;
    void drawRect(QPainter& painter, const QRectF& rect) override;

private:
    const Ref<UILabel> label = make<UILabel>();
    Ref<ZQGraintCircleLayer> grainCircleLayer;
    double percent_ = 0;
};
