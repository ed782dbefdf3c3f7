#pragma once

#include "platform/ui/UIView.h"

// A handle of the selection: a stick with a dot, above at the selection's start and below at its end.
class ZQTagView : public UIView {
    Q_OBJECT
public:
    enum Type { Head, Tail };

    explicit ZQTagView(Type type);

    const Type type;

    void placeAt(const QList<QRectF>& selectedRects);
    void drawRect(QPainter& painter, const QRectF& rect) override;

private:
    double tagHeight = 0; // of the stick
};
