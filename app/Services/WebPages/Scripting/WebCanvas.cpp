/*
 * Draws on a canvas element by sending scripts to the web view. step(), brush() and pen() return
 * pieces of script, the public methods join them in drawing order, and draw() runs them with
 * context bound to the canvas. The element must be in the document before anything is drawn,
 * whether createCanvas() put it there or the page brought it.
 */
#include "app/Services/WebPages/Scripting/WebCanvas.h"

#include "app/Services/WebPages/Scripting/UIColorChange.h"
#include "platform/ui/web/JavaScriptBridge.h"
#include "platform/ui/web/UIWebView.h"

namespace {
// The arguments are spread from one array literal, so the same form serves for four numbers as
// well as for none.
QString step(const QString& function, const QVariantList& arguments = {}) {
    return "context." + function + "(..." + JavaScriptBridge::literal(arguments) + ");";
}

QVariantList measuresOf(const QRect& rect) { return {rect.x(), rect.y(), rect.width(), rect.height()}; }

QString brush(const QColor& color) {
    // The style stays with the context after the script ends, so each filled shape sets its own
    // first.
    return "context.fillStyle = '" + UIColor::canvasColorString(color) + "';";
}

QString pen(const QColor& color, int width) {
    return QString("context.strokeStyle = '%1';context.lineWidth = %2;")
        .arg(UIColor::canvasColorString(color))
        .arg(width);
}
}

void WebCanvas::createCanvas(const QSize& size) { create(size, {}); }

void WebCanvas::createCanvas(const QSize& size, const QPoint& place) {
    // The vertical coordinate comes first, since %1 is the top.
    create(size, QString("canvas.style.cssText = 'position: absolute; top: %1px; left: %2px';")
                     .arg(place.y())
                     .arg(place.x()));
}

void WebCanvas::create(const QSize& size, const QString& placing) {
    const QVariantMap attributes{{"id", id}, {"width", size.width()}, {"height", size.height()}};
    // The braces keep the constant within this script, so a second canvas can be created in the
    // same document.
    view.evaluateJavaScript("{ const canvas = Object.assign(document.createElement('canvas'), " +
                            JavaScriptBridge::literal(attributes) + ");" + placing +
                            "document.body.appendChild(canvas); }");
    // Has to come after the canvas is appended, because draw() looks it up by its id.
    draw(step("strokeRect", measuresOf({{}, size})));
}

void WebCanvas::fillRectOnCanvas(const QRect& rect, const QColor& color) {
    draw(brush(color) + step("fillRect", measuresOf(rect)));
}

void WebCanvas::strokeRectOnCanvas(const QRect& rect, const QColor& color, int lineWidth) {
    draw(pen(color, lineWidth) + step("strokeRect", measuresOf(rect)));
}

void WebCanvas::clearRectOnCanvas(const QRect& rect) { draw(step("clearRect", measuresOf(rect))); }

// The angles are in radians, as the canvas takes them. beginPath drops the earlier path, which
// fill would otherwise paint again in the new colour.
void WebCanvas::arcOnCanvas(const QPoint& center, int radius, float startAngle, float endAngle,
                            bool anticlockwise, const QColor& color) {
    draw(step("beginPath") +
         step("arc", {center.x(), center.y(), radius, startAngle, endAngle, anticlockwise}) +
         step("closePath") + brush(color) + step("fill"));
}

void WebCanvas::lineOnCanvas(const QLine& line, const QColor& color, int lineWidth) {
    draw(step("beginPath") + step("moveTo", {line.x1(), line.y1()}) + step("lineTo", {line.x2(), line.y2()}) +
         step("closePath") + pen(color, lineWidth) + step("stroke"));
}

void WebCanvas::linesOnCanvas(const QList<double>& coordinates, const QColor& color, int lineWidth) {
    QString path = step("beginPath");
    // On an empty path the first lineTo merely sets the starting point, so no moveTo is needed. A
    // last number without a partner is ignored: 1, 2, 3, 4, 5 draws from (1, 2) to (3, 4).
    for (int index = 0; index + 1 < coordinates.size(); index += 2)
        path += step("lineTo", {coordinates[index], coordinates[index + 1]});
    draw(path + pen(color, lineWidth) + step("stroke"));
}

void WebCanvas::bezierCurveOnCanvas(const QPoint& from, const QPoint& control1, const QPoint& control2,
                                    const QPoint& to, const QColor& color, int lineWidth) {
    draw(step("beginPath") + step("moveTo", {from.x(), from.y()}) +
         step("bezierCurveTo", {control1.x(), control1.y(), control2.x(), control2.y(), to.x(), to.y()}) +
         pen(color, lineWidth) + step("stroke"));
}

void WebCanvas::drawImage(const QString& address, const QRect& source, const QRect& target) {
    // The handler is set before the address that starts the load. The image is painted when it
    // arrives, so it covers shapes drawn in the meantime, even those asked for later.
    draw("const image = new Image(); image.onload = () => context.drawImage(image, ..." +
         JavaScriptBridge::literal(measuresOf(source) + measuresOf(target)) +
         "); image.src = " + JavaScriptBridge::literal(address) + ';');
}

void WebCanvas::draw(const QString& steps) {
    // The block gives each script its own context, so that repeated calls don't declare the same
    // constant twice.
    view.evaluateJavaScript("{ const context = document.getElementById(" + JavaScriptBridge::literal(id) +
                            ").getContext('2d');" + steps + " }");
}
