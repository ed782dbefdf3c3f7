/*
 * Draws a strip of 20 points with reception, clock and battery. A timer compares the time with the
 * text last shown, and signals from the screen and the network ask for a redraw. The network and
 * the battery are read afresh at each drawing, so only the time and the style are kept here.
 */
#include "platform/ui/navigation/StatusBar.h"

#include "platform/core/UIDevice.h"
#include "platform/core/network/Reachability.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UIWindow.h"

#include <QPainter>
#include <QPainterPath>
#include <QTime>

namespace {
constexpr double barHeight = 20;
constexpr double statusEdge = 6;
constexpr double middle = barHeight / 2;
constexpr int longestNap = 3000; // milliseconds

// Draws full circles and lets a clip cut them to a quarter that opens upward, from 45 to 135
// degrees around the foot. The outer ring reaches 7.9 + 0.8 = 8.7, just inside the clip's radius
// of 9; a larger ring or thicker pen would be cut off.
void drawWaves(QPainter& painter, const QPointF& foot, const QColor& color) {
    QPainterPath fan;
    fan.moveTo(foot);
    fan.arcTo(QRectF(foot.x() - 9, foot.y() - 9, 18, 18), 45, 90);
    fan.closeSubpath();
    painter.save();
    painter.setClipPath(fan);
    painter.setBrush(Qt::NoBrush);
    painter.setPen(QPen(color, 1.6));
    for (const double radius : {4.7, 7.9})
        painter.drawEllipse(foot, radius, radius);
    painter.setPen(Qt::NoPen);
    painter.setBrush(color);
    painter.drawEllipse(foot, 2.3, 2.3);
    painter.restore();
}
}

StatusBar::StatusBar() : UIView({0, 0, UIScreen::mainScreen().bounds().width(), barHeight}) {
    setOpaque(false);
    layer()->setZPosition(windowLevelStatusBar);
    // Each run of keepTime works out its own wait and starts the timer again, so it must not
    // repeat by itself.
    clock.setSingleShot(true);
    connect(&clock, &QTimer::timeout, this, &StatusBar::keepTime);
    connect(&UIScreen::mainScreen(), &UIScreen::orientationChanged, this, [this] {
        setWidth(UIScreen::mainScreen().bounds().width());
        setNeedsDisplay();
    });
    connect(&Reachability::shared(), &Reachability::changed, this, [this] { setNeedsDisplay(); });
    // The first call fills shownTime and sets the timer going; without it the clock would stay
    // blank.
    keepTime();
}

// Waiting for the next minute would be too long by what the machine sleeps.
void StatusBar::keepTime() {
    const QTime now = QTime::currentTime();
    const QString time = now.toString("HH:mm");
    if (std::exchange(shownTime, time) != time) setNeedsDisplay();
    // At 10 seconds past the minute 50000 ms remain, and the wait is cut to 3000. At 58.5 seconds
    // 1500 remain, so the timer aims at the change of minute itself. The remainder is at least 1,
    // so the timer never gets a wait of zero.
    clock.start(std::min(60000 - now.msecsSinceStartOfDay() % 60000, longestNap));
}

void StatusBar::show(UIStatusBarStyle newStyle, bool isHidden, bool animated) {
    if (std::exchange(style, newStyle) != newStyle) setNeedsDisplay();
    const double opacity = isHidden ? 0 : 1;
    // A change of style alone ends here, without starting an animation.
    if (alpha() == opacity) return;
    UIView::animate(animated ? 0.3 : 0, [this, opacity] { setAlpha(opacity); });
}

void StatusBar::drawRect(QPainter& painter, const QRectF&) {
    drawReception(painter);
    drawBattery(painter);
    painter.setPen(color());
    painter.setFont(UIFont::boldSystemFontOfSize(12).qFont());
    painter.drawText(bounds(), Qt::AlignCenter, shownTime);
}

void StatusBar::drawReception(QPainter& painter) const {
    painter.setPen(Qt::NoPen);
    painter.setBrush(color());
    for (int bar = 0; bar < 4; bar++) {
        // The heights are 3.5, 5.5, 7.5 and 9.5, and all four bars stand on the same line at y =
        // 15.
        const double height = 3.5 + 2 * bar;
        painter.drawRoundedRect(QRectF(statusEdge + 4.5 * bar, middle + 5 - height, 3, height), 0.7, 0.7);
    }
    const double next = statusEdge + 23;
    // Indexed by the number of the network, so the order must follow Reachability::Network: 2G
    // belongs to 2, 3G to 3 and 4G to 4.
    static const QStringList names{"", "", "2G", "3G", "4G"};
    const Reachability::Network network = Reachability::shared().network();
    if (network == Reachability::WiFi) drawWaves(painter, {next + 7, middle + 4.5}, color());
    if (!Reachability::shared().isMobile()) return;
    painter.setPen(color());
    painter.setFont(UIFont::systemFontOfSize(12).qFont());
    painter.drawText(QRectF(next, 0, 40, barHeight), Qt::AlignVCenter, names[network]);
}

void StatusBar::drawBattery(QPainter& painter) const {
    // A negative level is drawn as a full battery and reads 100%.
    const double level = UIDevice::batteryLevel() < 0 ? 1 : UIDevice::batteryLevel(); // on the mains
    const QRectF shell(bounds().width() - statusEdge - 25, middle - 5, 22.5, 10);
    painter.setBrush(Qt::NoBrush);
    painter.setPen(QPen(color(), 0.75));
    painter.drawRoundedRect(shell, 2, 2);
    painter.setPen(Qt::NoPen);
    painter.setBrush(color());
    painter.drawRoundedRect(QRectF(shell.right() + 1, middle - 2, 1.5, 4), 0.7, 0.7);
    // The inset leaves 19.5 by 7 points for the charge, so a level of 0.5 fills 9.75 points from
    // the left.
    const QRectF charge = shell.adjusted(1.5, 1.5, -1.5, -1.5);
    painter.drawRoundedRect(QRectF(charge.topLeft(), QSizeF(charge.width() * level, charge.height())), 1, 1);
    painter.setPen(color());
    painter.setFont(UIFont::systemFontOfSize(12).qFont());
    // Aligned to the right, so the text ends 4 points before the shell however many digits it has.
    painter.drawText(QRectF(0, 0, shell.left() - 4, barHeight), Qt::AlignVCenter | Qt::AlignRight,
                     QString::number(qRound(level * 100)) + '%');
}

#include "moc_StatusBar.cpp"
