/*
 * Shows one audio player in a popover over the host view and swaps it with a floating button.
 * Hiding or dismissing the popover brings the button out, and tapping the button presents the
 * popover again from the button's frame. Closing stops the player and takes the button off the
 * host.
 */
#include "app/Reader/Media/AudioStrip.h"

#include "platform/core/Bundle.h"
#include "platform/core/Files.h"

AudioStrip::AudioStrip(UIView& host) : host(host) {
    popover->delegate = this;
    popover->theme.fillColor = QColor(55, 55, 55);
    popover->theme.strokeColor = QColor(95, 95, 95);
    popover->theme.shadowColor = QColor::fromRgbF(0, 0, 0, 0.75);
    popover->setPopoverContentSize({300, 70});
}

void AudioStrip::play(const QString& source, bool isHttpUrl) {
    // Loading the view plays a path that is already set, so it comes before the new source is
    // assigned. Otherwise the source could be started twice.
    player->loadViewIfNeeded();
    if (player->audioFilePath == source) return;
    // This must be set before playAudio, which reads it when it asks for the file.
    player->isHttpUrl = isHttpUrl;
    player->playAudio(source);
}

void AudioStrip::showFrom(const QRectF& rect) {
    popover->presentPopoverFromRect(rect, &host, PopoverArrow::UpOrDown, true);
    if (audioBtn) audioBtn->setHidden(true);
}

void AudioStrip::hide() {
    if (!popover->isPopoverVisible()) return;
    popover->dismissPopover(true);
    showAudioButton();
}

void AudioStrip::close() {
    player->stop();
    popover->dismissPopover(true);
    if (audioBtn) audioBtn->removeFromSuperview();
}

void AudioStrip::showAudioButton() {
    if (audioBtn) return audioBtn->setHidden(false);
    audioBtn = make<UIButton>();
    // In a host of 320 by 480 the button lies at 260, 400. The flexible left and top margins keep
    // it 20 from the right edge and 40 from the bottom when the host changes size.
    audioBtn->setFrame({host.width() - 60, host.height() - 80, 40, 40});
    audioBtn->setAutoresizingMask(UIView::FlexibleLeftMargin | UIView::FlexibleTopMargin);
    const QByteArray gif = Files::read(Bundle::pathForResource("audio_playing.gif")).value_or("");
    audioBtn->setImage(UIImage::imageWithData(gif, UIImage::screenScale));
    audioBtn->accessibilityLabel = "音频";
    audioBtn->addTarget(
        this,
        [this] { popover->presentPopoverFromRect(audioBtn->frame(), &host, PopoverArrow::UpOrDown, true); },
        UIControl::TouchUpInside);
    host.addSubview(audioBtn);
}
