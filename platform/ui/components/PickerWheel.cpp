#include "platform/ui/components/PickerWheel.h"

#include "platform/ui/Look.h"
#include "platform/ui/UITapGestureRecognizer.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/animation/TimingCurve.h"
#include "platform/ui/text/TextLayout.h"

#include <QPainter>

namespace {
constexpr double fontSize = 21;
constexpr double anglePerRow = 0.31; // of the drum, in radians
constexpr double runOn = 0.25;       // seconds that a flick's speed lasts on
constexpr double overturn = 0.6;     // rows that the ends give way
}

PickerWheel::PickerWheel() : textColor(Look::text()), pan(make<UIPanGestureRecognizer>()) {
    layer()->drawsLetters = true;
    setOpaque(false);
    setClipsToBounds(true);
    pan->addTarget(this, [this](UIGestureRecognizer&) { dragged(); });
    addGestureRecognizer(pan);
    addGestureRecognizer(make<UITapGestureRecognizer>(
        this, [this](UIGestureRecognizer& tap) { tapped(tap.locationInView(this)); }));
}

void PickerWheel::reload() {
    chosenRow = qBound(0, chosenRow, qMax(0, rowCount - 1));
    clock.cancel();
    setTurn(chosenRow);
}

void PickerWheel::turnTo(int row, bool animated) {
    chosenRow = qBound(0, row, qMax(0, rowCount - 1));
    clock.cancel();
    if (animated && window())
        run(chosenRow, 0.35, false);
    else
        setTurn(chosenRow);
}

void PickerWheel::setTurn(double newTurn) {
    turn = newTurn;
    setNeedsDisplay();
}

void PickerWheel::dragged() {
    const double last = qMax(0, rowCount - 1);
    if (pan->state() == UIGestureRecognizer::Began) {
        clock.cancel();
        turnAtStart = turn;
    }
    double wanted = turnAtStart - pan->translationInView(this).y() / rowHeight;
    if (pan->state() == UIGestureRecognizer::Ended || pan->state() == UIGestureRecognizer::Cancelled) {
        const double rows = pan->velocityInView(this).y() / rowHeight * runOn;
        const double goal = std::round(qBound(0.0, turn - rows, last));
        return run(goal, qBound(0.25, std::abs(goal - turn) * 0.08, 1.2), true);
    }
    if (wanted < 0) wanted = overturn * std::tanh(wanted);
    if (wanted > last) wanted = last + overturn * std::tanh(wanted - last);
    setTurn(wanted);
}

void PickerWheel::tapped(const QPointF& point) {
    const double angle =
        std::asin(qBound(-1.0, (point.y() - bounds().center().y()) * anglePerRow / rowHeight, 1.0));
    run(qBound(0.0, std::round(turn + angle / anglePerRow), qMax(0.0, rowCount - 1.0)), 0.3, true);
}

bool PickerWheel::wheelTurned(const UIWheelEvent& event) {
    const double goal = std::round(chosenRow - event.delta.y() / rowHeight);
    run(qBound(0.0, goal, qMax(0.0, rowCount - 1.0)), 0.15, true);
    return true;
}

void PickerWheel::run(double to, double duration, bool byFinger) {
    const double from = turn, start = AnimationClock::shared().now();
    if (byFinger) chosenRow = int(to);
    clock.cancel();
    clock = AnimationClock::shared().everyFrame(this, [=, this](double now) {
        const double part =
            AnimationClock::shared().finishesAtOnce() ? 1 : qMin(1.0, (now - start) / duration);
        setTurn(from + (to - from) * TimingCurve::easeOut().at(part));
        if (part < 1) return;
        clock.cancel();
        if (byFinger && chosen) chosen(chosenRow);
    });
}

void PickerWheel::drawRect(QPainter& painter, const QRectF&) {
    const int reach = int(M_PI / 2 / anglePerRow);
    const int middle = int(std::round(turn));
    for (int row = qMax(0, middle - reach); row <= qMin(rowCount - 1, middle + reach); row++)
        drawRow(painter, row);
}

void PickerWheel::drawRow(QPainter& painter, int row) const {
    const double angle = (row - turn) * anglePerRow;
    if (std::abs(angle) >= M_PI / 2 || !title) return;
    const double radius = rowHeight / anglePerRow;
    const double nearness = qMax(0.0, 1 - std::abs(row - turn)); // 1 in the middle

    TextLayout::Options options;
    options.width = bounds().width();
    options.numberOfLines = 1;
    options.font = UIFont::systemFontOfSize(fontSize);
    options.color = textColor;
    options.paragraph.alignment = NSTextAlignment::Center;
    options.paragraph.lineBreakMode = NSLineBreakMode::TruncatingTail;
    const TextLayout text(title(row), options);

    painter.save();
    painter.translate(bounds().center().x(), bounds().center().y() + radius * std::sin(angle));
    painter.scale(0.92 + 0.08 * nearness, std::cos(angle) * (0.92 + 0.08 * nearness));
    painter.setOpacity(painter.opacity() * (nearness + (1 - nearness) * 0.45 * std::cos(angle)));
    text.draw(painter, {-bounds().width() / 2, -text.size().height() / 2});
    painter.restore();
}

#include "moc_PickerWheel.cpp"
