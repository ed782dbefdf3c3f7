#pragma once

#include <QColor>
#include <QLine>
#include <QRect>
#include <QVariantList>

class UIWebView;

// Draws on the canvas element of this id in the document that a web view shows.
class WebCanvas {
public:
    WebCanvas(UIWebView& view, const QString& id) : view(view), id(id) {}

    // Both draw its outline.
    void createCanvas(const QSize& size);
    void createCanvas(const QSize& size, const QPoint& place);

    void fillRectOnCanvas(const QRect& rect, const QColor& color);
    void strokeRectOnCanvas(const QRect& rect, const QColor& color, int lineWidth);
    void clearRectOnCanvas(const QRect& rect);
    void arcOnCanvas(const QPoint& center, int radius, float startAngle, float endAngle, bool anticlockwise,
                     const QColor& color); // filled
    void lineOnCanvas(const QLine& line, const QColor& color, int lineWidth);
    void linesOnCanvas(const QList<double>& coordinates, const QColor& color, int lineWidth); // x, y, x, y …
    void bezierCurveOnCanvas(const QPoint& from, const QPoint& control1, const QPoint& control2,
                             const QPoint& to, const QColor& color, int lineWidth);
    void drawImage(const QString& address, const QRect& source, const QRect& target); // once it has loaded

private:
    void create(const QSize& size, const QString& placing);
    void draw(const QString& steps);

    UIWebView& view;
    const QString id;
};
