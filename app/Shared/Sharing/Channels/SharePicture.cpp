#include "app/Shared/Sharing/Channels/SharePicture.h"

#include "app/Shared/Sharing/Channels/LongPicture.h"
#include "app/Shared/Sharing/ShareInfo.h"
#include "app/ZQFramework/Category/UIImage/Process.h"
#include "platform/core/network/ImageCache.h"

UIImage SharePicture::fitted(const UIImage& image) {
    return image ? scaleToLimitSize(image, {150, 150}) : image;
}

std::optional<AsyncTask<UIImage>> SharePicture::inPlaceOfLink(const Ref<ShareInfo>& info,
                                                              UIViewController* parent) {
    if (info->moduleType == ContentKind::PictureInBook) return AsyncTask<UIImage>::withValue(info->image);
    return LongPicture::of(info, parent);
}

AsyncTask<UIImage> SharePicture::downloadImage(const ShareInfo& info) {
    if (info.imageURL.isEmpty()) return AsyncTask<UIImage>::withValue(fitted(info.image));
    return ImageCache::shared()
        .load(info.imageURL, ImageCache::RetryFailed | ImageCache::HighPriority)
        .continueWith(nullptr, [own = info.image](const AsyncTask<ImageCache::Picture>& task) {
            return fitted(task.succeeded() ? UIImage(task.result().image) : own);
        });
}
