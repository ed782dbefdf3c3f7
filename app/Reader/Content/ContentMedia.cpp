/*
 * Keeps one audio strip or one video page running for the content of a book. Each show method
 * stops the other kind first, and notifications from players elsewhere stop whatever runs here.
 * All stopping ends in stopPlayAudio and stopPlayVideo, which may be called when nothing plays.
 */
#include "app/Reader/Content/ContentMedia.h"

#include "app/Reader/Content/ZQEpubContentViewController.h"
#include "app/Reader/Media/AudioStrip.h"
#include "app/Reader/Media/Notifications.h"
#include "app/Reader/Media/ZQVideoPlayerViewController.h"
#include "app/Services/OpenBooks/Kernel/ZQClickResult.h"
#include "platform/core/NotificationCenter.h"

ContentMedia::ContentMedia(ZQEpubContentViewController& content) : content(content) {
    NotificationCenter& center = NotificationCenter::shared();
    for (const QString& name :
         {kZQAudioPlayerWillPlayAudioNotification, kZQVideoPlayerWillPlayVideoNotification})
        center.addObserver(this, name, [this](const Notification& note) { willPlayMedia(note.object); });
    for (const QString& name :
         {kZQAudioPlayerStopPlayAudioNotification, kZQVideoPlayerStopPlayVideoNotification})
        center.addObserver(this, name, [this](const Notification&) { stopMediaPlayer(); });
}

ContentMedia::~ContentMedia() { stopMediaPlayer(); }

void ContentMedia::showAudioPlayerWithClickResult(const ZQClickResult& click) {
    stopPlayVideo();
    // A strip that is still there is used again for the next sound; book, kernel and callback are
    // set just once.
    if (!audio) {
        audio = make<AudioStrip>(*content.view());
        audio->player->book = content.readBook;
        audio->player->kernel = content.epubKernel();
        // The player may finish after this object has gone, so the callback holds a guarded
        // pointer.
        audio->player->finishedAction = [self = QPointer(this)] {
            if (self) self->stopPlayAudio();
        };
    }
    audio->play(click.url, click.isHttpUrl);
    audio->showFrom(click.bounds);
}

void ContentMedia::showVideoPlayerWithClickResult(const ZQClickResult& click, ZQPageView& pageView) {
    stopPlayAudio();
    // A second click on the video already shown leaves it as it is.
    if (video && video->videoFilePath == click.url) return;
    stopPlayVideo();
    video = make<ZQVideoPlayerViewController>(content, click.bounds);
    video->book = content.readBook;
    video->kernel = content.epubKernel();
    video->isHttpUrl = click.isHttpUrl;
    video->videoFilePath = click.url;
    video->parentView = &pageView;
    video->finishedAction = [self = QPointer(this)] {
        if (self) self->stopPlayVideo();
    };
    // Comes last, when the source, parent and callback are in place.
    video->showInParentView();
}

void ContentMedia::hideAudioPlayer() {
    if (audio) audio->hide();
}

void ContentMedia::stopMediaPlayer() {
    stopPlayAudio();
    stopPlayVideo();
}

void ContentMedia::stopPlayAudio() {
    // The field is emptied before close(), so a callback that comes back here finds nothing left
    // to stop.
    if (audio) std::exchange(audio, nullptr)->close();
}

void ContentMedia::stopPlayVideo() {
    // Emptied first for the same reason, while the local reference keeps the page alive to the
    // end.
    const auto page = std::exchange(video, nullptr);
    if (!page) return;
    page->stop();
    // A presented page has to be dismissed; one embedded in the book's page is just a view to take
    // out.
    if (page->presentingViewController())
        page->dismissViewController(true);
    else
        page->view()->removeFromSuperview();
}

void ContentMedia::willPlayMedia(const QObject* page) {
    // Our own players announce themselves as well; without this check a start would stop itself.
    const bool isOurs = page == video.get() || (audio && page == audio->player.get());
    if (!isOurs) stopMediaPlayer();
}
