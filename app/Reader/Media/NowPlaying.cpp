/*
 * Publishes a book as the item now playing, at first without a picture, and publishes it again
 * once the cover is found. The cover comes from the application's images, from the image cache in
 * memory or from the one on disk, in that order of checks.
 */
#include "app/Reader/Media/NowPlaying.h"

#include "app/ZQFramework/Category/NSString/Path.h"
#include "platform/core/network/ImageCache.h"
#include "platform/ui/UIImage.h"
#include "platform/ui/drawing/ImageMap.h"

void showAsPlaying(const ZQReadBook& book, const Context& owner,
                   const std::function<void(AudioSession::Command)>& remoteControl) {
    // The audio session holds this function and may call it after the owner has gone, so the owner
    // is checked before each command is passed on.
    const auto control = [=](AudioSession::Command command) {
        if (!owner.gone()) remoteControl(command);
    };
    const AudioSession::NowPlaying item{book.name, book.author, {}, control};
    AudioSession::shared().setNowPlaying(item);
    const auto showArtwork = [item](const QImage& image) {
        if (!AudioSession::shared().nowPlaying()) return; // it has ended meanwhile
        AudioSession::shared().setNowPlaying({{item.title, item.artist, image, item.remoteControl}});
    };
    const QString cover = book.cover;
    if (!cover.startsWith("http")) {
        const QString name = fileName(cover); // of a book that came with the application
        if (ImageMap::shared().contains(name)) showArtwork(UIImage::imageNamed(name).pixels());
    } else if (const QImage image = ImageCache::shared().imageInMemory(cover); !image.isNull()) {
        showArtwork(image);
    } else {
        // The disk answers later. The result is brought to the main thread and tied to the owner.
        ImageCache::shared().imageOnDisk(cover).onMainThread().then(owner, showArtwork);
    }
}
