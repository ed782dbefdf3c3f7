#pragma once

#include "platform/services/media/MediaPlayback.h"
#include "platform/ui/UIImageView.h"

// Shows the pictures of what is played, whole, and keeps the last one.
class ZQVideoView : public UIImageView {
    Q_OBJECT
public:
    void setPlayer(MediaPlayback* playback);

private:
    QPointer<MediaPlayback> player;
};
