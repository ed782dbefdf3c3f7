/*
 * Draws the share read as a coloured pie on a grey disc, with labels that change at the end of the
 * book. progress_ is the target and shownProgress what is drawn now. setProgress() brings both to
 * one value, while playAnimation() runs the second from 0 up to the first; both pass through
 * animatingProgress().
 */
#include "app/Reader/Trace/ZQTraceCircleProgressView.h"

#include "app/ZQFramework/Store/Records/PercentRead.h"
#include "platform/core/Classes.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/animation/TimingCurve.h"

#include <QPainter>

REGISTER_CLASS(ZQTraceCircleProgressView)

ZQTraceCircleProgressView::ZQTraceCircleProgressView() : ZQXibView(QRectF(0, 0, 206, 206)) {
    loadView();
    setProgress(0);
}

void ZQTraceCircleProgressView::setProgress(double progress) {
    // A running animation would overwrite the new value at its next frame.
    animation.cancel();
    progress_ = std::clamp(progress, 0.0, 1.0);
    messageLabel->setText(progress_ == 1 ? "你已读完啦!" : "已阅读");
    animatingProgress(progress_);
}

void ZQTraceCircleProgressView::playAnimation() {
    constexpr double duration = 1.4;
    animation.cancel();
    animatingProgress(0);
    AnimationClock& clock = AnimationClock::shared();
    animation = clock.everyFrame(this, [this, &clock, start = clock.now()](double now) {
        const double part = (now - start) / duration;
        // The last frame goes through setProgress(), which ends the subscription and shows the
        // exact target.
        if (part >= 1 || clock.finishesAtOnce()) return setProgress(progress_);
        animatingProgress(progress_ * TimingCurve::easeInOut().at(part));
    });
}

void ZQTraceCircleProgressView::animatingProgress(double progress) {
    shownProgress = progress;
    // Never below "01", even at the animation's start.
    percentageLabel->setText(QString::asprintf("%02d", std::max(1, percentRead(progress))));
    setNeedsDisplay();
    // The end fades in; anything below 1 takes it away at once.
    progress >= 1 ? animate(0.4, [this] { showEnd(true); }) : showEnd(false);
}

void ZQTraceCircleProgressView::showEnd(bool isAtEnd) {
    // Without a book, or with one held by membership, the button stays hidden.
    const bool isOwned =
        book && !book->imported && book->holding().isWhole() && book->holding().right != Holding::Membership;
    percentageLabel->setAlpha(isAtEnd ? 0 : 1);
    signLabel->setAlpha(isAtEnd ? 0 : 1);
    writeButton->setAlpha(isAtEnd && isOwned ? 1 : 0);
    // The message is centred only when neither percentage nor button needs the room.
    messageOffset->setConstant(isAtEnd && !isOwned ? 0 : 32);
    layoutIfNeeded();
}

// What is read grows from the top, against the clock.
void ZQTraceCircleProgressView::drawRect(QPainter& painter, const QRectF&) {
    constexpr int fullTurn = 360 * 16;
    const QRectF disc = bounds().adjusted(2, 2, -2, -2);
    QLinearGradient read(0, 0, 0, height());
    read.setStops({{0, QColor(15, 121, 254)}, {1, QColor(25, 185, 142)}});
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(QColor(222, 222, 222));
    painter.drawEllipse(disc);
    painter.setBrush(read);
    // Qt counts in sixteenths of a degree from three o'clock, so a quarter of 5760 is the top. At
    // zero a sliver of 6 sixteenths remains.
    painter.drawPie(disc, fullTurn / 4, qRound(fullTurn * std::max(shownProgress, 0.001)));
}

#include "moc_ZQTraceCircleProgressView.cpp"
