/*
 * Shares to Weibo in three asynchronous stages: sign in, edit, post. The picture task is created
 * before the sign-in and passed along, perhaps unfinished, so the user can write while it is still
 * running. The editor hands back a draft, which is posted either with that picture or with a long
 * screenshot of the article page. The page that started it is held weakly across the stages, since
 * it may be destroyed while the user signs in or writes.
 */
#include "app/Shared/Sharing/Weibo/WeiboShare.h"

#include "app/Shared/Sharing/Channels/SharePicture.h"
#include "app/Shared/Sharing/ShareChannel.h"
#include "app/Shared/Sharing/SharePages.h"
#include "app/Shared/Sharing/ShareReward.h"
#include "app/Shared/Sharing/ShareTexts.h"
#include "app/Shared/Sharing/Weibo/ShareToSinaViewController.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/services/Sharing.h"

namespace {
bool offersLongWeibo(ContentKind type) {
    return type == ContentKind::ChannelArticle || type == ContentKind::DiscoverArticle ||
           type == ContentKind::ReadingData || type == ContentKind::Post || type == ContentKind::GuideArticle;
}

void postToWeibo(const Ref<ShareInfo>& info, const QString& text, const UIImage& image) {
    const bool isPassage = info->isPassageOrNote();
    const QString name = "@Velmora读书";
    // Text that already carries the name is not signed twice.
    const QString signedText = text.contains(name) ? text : text + ' ' + name;
    // With an empty link the outer trim removes the space left behind the text. A passage or note
    // names its picture as the resource, any other kind its link.
    const Sharing::Post post{.platform = Sharing::weibo,
                             .title = info->title,
                             .content = QString(signedText.trimmed() + ' ' + info->urlResource).trimmed(),
                             .image = image.pixels(),
                             .resource = {isPassage ? info->imageURL : info->urlResource, isPassage},
                             .location = info->location};
    Sharing::post(post).then(nullptr, [info](int code) {
        if (code == Sharing::success) return ShareReward::claim(*info, ShareChannel::Weibo);
        ZQHUD::alertWithMessage("分享失败");
    });
}

void gotoSinaShareView(const Ref<ShareInfo>& info, const QString& text, const AsyncTask<UIImage>& picture,
                       UIViewController* parent) {
    const auto editor = make<ShareToSinaViewController>();
    editor->text = text;
    // The kind must offer it and the parent must be able to take the screenshot. A null parent
    // makes the cast null, which switches the offer off.
    editor->bGenerateLongWeibo = offersLongWeibo(info->moduleType) && dynamic_cast<LongWeiboSource*>(parent);
    editor->coverImageStr = info->imageURL;
    editor->coverImage = info->image;
    editor->subTitle = info->summary;
    editor->subDescription = info->title;
    editor->imageTask = picture;
    editor->isHasCoverView = info->isPassageOrNote();
    editor->written.then(
        nullptr, [=, parent = QPointer(parent)](const ShareToSinaViewController::Draft& draft) {
            if (draft.isLongPicture) {
                // The page may have gone while the editor was open. The QPointer is then null, and
                // so is the cast, and the empty picture ends in the failure message instead of a
                // post.
                auto* article = dynamic_cast<LongWeiboSource*>(parent.get());
                const UIImage page = article ? article->getScreenshotOfWebview() : UIImage();
                if (page.isNull()) return void(ZQHUD::alertWithMessage("分享失败"));
                return postToWeibo(info, draft.text, page);
            }
            picture.then(nullptr, [=](const UIImage& image) { postToWeibo(info, draft.text, image); });
        });
    SharePages::open(editor, parent);
}
}

void weiboShare(const Ref<ShareInfo>& info, UIViewController* parent) {
    const auto whole = SharePicture::inPlaceOfLink(info, parent);
    const AsyncTask<UIImage> picture = whole ? *whole : SharePicture::downloadImage(*info);
    const bool tellsPassage = info->isPassageOrNote() && !whole;
    const QString text = tellsPassage ? ShareTexts::weiboTextOfPassage(*info) : info->title;
    Sharing::authorize(Sharing::weibo).then(nullptr, [=, parent = QPointer(parent)](int code) {
        if (code == Sharing::success) gotoSinaShareView(info, text, picture, parent);
    });
}
