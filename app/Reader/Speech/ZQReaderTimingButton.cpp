/*
 * Counts a chosen sleep time down in whole seconds and shows what is left. Choosing sets the count
 * to zero and starts a one-second timer; pausing drops only the timer, so the count survives. At
 * the end the button puts itself back to rest before it emits, so listeners find it ready to be
 * chosen again.
 */
#include "app/Reader/Speech/ZQReaderTimingButton.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ZQReaderTimingButton)

ZQReaderTimingButton::ZQReaderTimingButton(const QRectF& frame) : ZQXibControl(frame) {
    loadView();
    contentView()->setUserInteractionEnabled(false);
    refreshTitles();
}

QString ZQReaderTimingButton::durationText(int seconds) {
    const int minutes = seconds / 60;
    // Hours get a decimal only when they are not whole: 3600 gives 1, 5400 gives 1.5. Below an
    // hour the rest is cut off, so 90 seconds read as 1 minute.
    if (minutes >= 60) return QString("%1小时").arg(seconds / 3600.0, 0, 'f', minutes % 60 == 0 ? 0 : 1);
    if (minutes > 0) return QString("%1分").arg(minutes);
    return seconds > 0 ? QString("%1秒").arg(seconds) : QString();
}

void ZQReaderTimingButton::setTimingDuration(int seconds) {
    duration = seconds;
    refreshTitles();
}

void ZQReaderTimingButton::setIsTiming(bool isTiming) {
    timing = isTiming;
    countedDuration = 0;
    setIsPaused(!timing);
    refreshTitles();
}

void ZQReaderTimingButton::setIsPaused(bool isPaused) {
    if (isPaused && timingTimer) std::exchange(timingTimer, nullptr)->invalidate();
    // The check for a running timer keeps a repeated call from counting twice as fast.
    if (!isPaused && timing && !timingTimer) timingTimer = Timer::every(1, this, [this](Timer&) { tick(); });
}

void ZQReaderTimingButton::tick() {
    if (++countedDuration < duration) return refreshTitles();
    setIsTiming(false);
    emit timingEnded();
}

void ZQReaderTimingButton::refreshTitles() {
    const int left = duration - countedDuration;
    normalTitleLabel->setHidden(timing);
    timingView->setHidden(!timing);
    normalTitleLabel->setText(durationText(duration));
    timingTitleLabel->setText(durationText(duration));
    timingLabel->setText(QString::asprintf("%02d:%02d", left / 60, left % 60));
}

#include "moc_ZQReaderTimingButton.cpp"
