/*
 * Connects a page's slider, time label and play button to the shared player. A source first goes
 * through ZQMediaFileHandler, whose answer reaches the subclass in startPlayFile, and the subclass
 * calls playFile to start it. From then on the player's signals update the page, until stop cuts
 * them off.
 */
#include "app/Reader/Media/MediaPage.h"

#include "app/Reader/Media/ZQMediaFileHandler.h"
#include "platform/core/NotificationCenter.h"

namespace {
QString formattedTimeString(double seconds) {
    // Negative times count as 0, and minutes are not split into hours: 3725 seconds give 62:05.
    const auto whole = static_cast<unsigned long>(std::max(seconds, 0.0));
    return QString::asprintf("%02lu:%02lu", whole / 60, whole % 60);
}

NSAttributedString timeText(double played, double total) {
    const QString playedText = formattedTimeString(played);
    NSAttributedString text(playedText + '/' + formattedTimeString(total));
    text.addAttribute(NSForegroundColorAttributeName, QColor(254, 96, 95), {0, playedText.size()});
    return text;
}
}

void MediaPage::viewDidLoad() {
    UIViewController::viewDidLoad();
    slider->setMinimumTrackImage(UIImage::imageNamed("iPhone_progress_front"), UIControl::Normal);
    slider->setMaximumTrackImage(UIImage::imageNamed("iPhone_progress_bg"), UIControl::Normal);
    slider->setThumbImage(UIImage::imageNamed("iPhone_progress_ball"), UIControl::Normal);
}

void MediaPage::handleFile(const QString& source) {
    ZQMediaFileHandler::handleMediaFileAsynchronously(source, isHttpUrl, book->bookId, kernel.get(), this,
                                                      [this, request = ++fileRequest](const QString& path) {
                                                          // A newer handleFile or a stop has raised
                                                          // fileRequest in the meantime, so an answer that
                                                          // comes too late is dropped.
                                                          if (request == fileRequest) startPlayFile(path);
                                                      });
}

void MediaPage::playFile(const QString& path) {
    // The player outlives the page and is used again for the next file. Without this, signals
    // would be connected twice.
    player().disconnect(this);
    followsPlayer = true;
    connect(&player(), &ZQMediaPlayer::statusChanged, this, &MediaPage::updatePlayStatus);
    connect(&player(), &ZQMediaPlayer::mediaDurationChanged, this, &MediaPage::updatePlayProgress);
    connect(&player(), &ZQMediaPlayer::playedMediaDurationChanged, this, &MediaPage::updatePlayProgress);
    connect(&player(), &ZQMediaPlayer::failed, this, &MediaPage::didFail);
    player().playMediaWithFilePath(path);
    slider->setEnabled(true);
}

void MediaPage::stop() {
    ++fileRequest;
    followsPlayer = false;
    // Disconnecting comes first, so the page doesn't react to the status and the zero times that
    // stopping the player sets.
    player().disconnect(this);
    player().stop();
}

void MediaPage::finish() {
    if (finishedAction) finishedAction();
}

void MediaPage::post(const QString& notification) { NotificationCenter::shared().post(notification, this); }

void MediaPage::updatePlayProgress() {
    const double played = player().playedMediaDuration();
    timeLabel->setAttributedText(timeText(played, player().mediaDuration()));
    // While the duration is unknown, the total is one second more than was played, which keeps the
    // progress below 1: 9 seconds give 9 / 10. So finish isn't called too early.
    const double total = player().mediaDuration() > 0 ? player().mediaDuration() : played + 1;
    const double progress = played / total;
    // A slider that the user is dragging is left alone, or it would jump back under the finger.
    if (!slider->isTracking()) slider->setValue(progress, true);
    if (progress >= 1) finish();
}

void MediaPage::playBtnClicked() {
    // Before playFile and after stop, the shared player may hold nothing of this page, so the
    // button does nothing.
    if (!followsPlayer) return;
    isPlaying() ? player().pause() : player().play();
}

void MediaPage::sliderValueChanged() {
    const double total = player().mediaDuration();
    // The far end of the slider leads to one second before the end, so the medium still runs out
    // by itself. With 200 seconds, the middle seeks to 100 and the far end to 199.
    player().seekToTime(slider->value() >= slider->maximumValue() ? total - 1 : total * slider->value());
}

#include "moc_MediaPage.cpp"
