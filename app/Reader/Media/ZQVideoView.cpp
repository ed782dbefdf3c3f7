/*
 * Lets go of the former playback, then shows each new picture of the given one; null only lets go.
 */
#include "app/Reader/Media/ZQVideoView.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ZQVideoView)

void ZQVideoView::setPlayer(MediaPlayback* playback) {
    if (player) player->disconnect(this);
    player = playback;
    if (!playback) return;
    connect(playback, &MediaPlayback::pictureChanged, this, [this] { setImage(UIImage(player->picture())); });
}

#include "moc_ZQVideoView.cpp"
