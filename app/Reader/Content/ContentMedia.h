#pragma once

#include "platform/core/Object.h"

class ZQEpubContentViewController;
class ZQPageView;
struct ZQClickResult;
class AudioStrip;
class ZQVideoPlayerViewController;

// The audio and video inside a book: one of them plays at a time.
class ContentMedia : public QObject {
public:
    explicit ContentMedia(ZQEpubContentViewController& content);
    ~ContentMedia() override;

    // The click's bounds lie in the content's view.
    void showAudioPlayerWithClickResult(const ZQClickResult& click);
    void showVideoPlayerWithClickResult(const ZQClickResult& click, ZQPageView& pageView);
    void hideAudioPlayer();

    void stopMediaPlayer();
    void stopPlayAudio();
    void stopPlayVideo();

private:
    void willPlayMedia(const QObject* page);

    ZQEpubContentViewController& content;
    Ref<AudioStrip> audio;
    Ref<ZQVideoPlayerViewController> video;
};
