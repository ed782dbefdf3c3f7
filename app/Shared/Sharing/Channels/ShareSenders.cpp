#include "app/Shared/Sharing/Channels/ShareSenders.h"

#include "app/Shared/Sharing/Channels/SharePicture.h"
#include "app/Shared/Sharing/ShareChannel.h"
#include "app/Shared/Sharing/ShareReward.h"
#include "platform/services/Sharing.h"
#include "platform/ui/UIViewController.h"

namespace {
QString platformOf(ShareChannel channel) {
    return QStringList{Sharing::weChat, Sharing::moments, Sharing::weibo, Sharing::qq,
                       Sharing::qzone}[int(channel)];
}

Sharing::Post postFor(const ShareInfo& info, ShareChannel channel, bool isPicture) {
    Sharing::Post post{.platform = platformOf(channel), .content = info.summary, .location = info.location};
    if (isPicture) {
        post.kind = Sharing::Post::Picture;
        return post;
    }
    const bool isWeChat = channel == ShareChannel::WeChat || channel == ShareChannel::Moments;
    post.url = info.urlResource;
    post.title = info.title;
    post.resource = {info.imageURL, isWeChat || (channel == ShareChannel::QQ && info.isPassageOrNote())};
    return post;
}
}

void ShareSenders::post(const Ref<ShareInfo>& info, ShareChannel channel, UIViewController* parent) {
    const bool takesNoPassage = channel == ShareChannel::QZone && info->isPassageOrNote();
    const auto whole = takesNoPassage ? std::nullopt : SharePicture::inPlaceOfLink(info, parent);
    const AsyncTask<UIImage> picture = whole ? *whole : SharePicture::downloadImage(*info);
    const auto send = [post = postFor(*info, channel, whole.has_value())](const UIImage& image) mutable {
        post.image = image.pixels();
        return Sharing::post(post);
    };
    Sharing::authorize(platformOf(channel))
        .then(nullptr,
              [=](int code) {
                  return code == Sharing::success ? picture.then(nullptr, send) : AsyncTask<int>::cancelled();
              })
        .then(nullptr, [=](int code) {
            if (code == Sharing::success) ShareReward::claim(*info, channel);
        });
}
