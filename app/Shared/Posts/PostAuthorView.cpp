/*
 * Shows a post's author, time and marks, and reports taps on the author. The avatar is loaded,
 * shrunk in the background and cached under a key of its own, while avatarAddress tells a late
 * result whether it is still wanted. Each showPost replaces the address and the subscription of
 * the post before.
 */
#include "app/Shared/Posts/PostAuthorView.h"

#include "app/Common/UserInfo.h"
#include "app/Links/PersonTaps.h"
#include "app/Shared/PopTip/PopTip.h"
#include "app/ZQ50API/Post/PostRecords.h"
#include "app/ZQFramework/Category/ShownName.h"
#include "app/ZQFramework/Category/UIImage/Process.h"
#include "app/ZQFramework/Category/UIImage/ZQ.h"
#include "app/ZQFramework/Category/UIView/GestureSignal.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "platform/core/Classes.h"
#include "platform/core/Queue.h"

REGISTER_CLASS(PostAuthorView)

namespace {
constexpr int avatarWidth = 35;

// Other screens want the avatar at its full size, so its address stays theirs.
QString thumbnailKey(const QString& address) {
    // The address "a" gives the key "a#thumbnail-35".
    return QString("%1#thumbnail-%2").arg(address).arg(avatarWidth);
}
}

PostAuthorView::PostAuthorView() {
    // The outlets used below come from the nib, so it must be loaded before the gestures are
    // added.
    loadView();
    for (UIView* view : std::initializer_list<UIView*>{headImageView.get(), userName.get()})
        tapGestureSignal(view).subscribe(this,
                                         [this](UITapGestureRecognizer* tap) { emit authorTapped(tap); });
    tapGestureSignal(titleImageView.get()).subscribe(this, [this](auto) {
        // The level is read at the tap, so it belongs to the post shown then.
        showPopTipWithLevel(titleImageView.get(), barOwnerLevel);
    });
}

void PostAuthorView::showPost(const Ref<BarPostListModel>& post) {
    showAvatar(post->headPhoto());
    userName->setText(shownName(post->nickName()));
    userName->setTextColor(UserInfo::isMe(post->custId()) ? QColor(Qt::black) : QColor(35, 144, 236));
    for (UIView* view : std::initializer_list<UIView*>{headImageView.get(), userName.get()})
        setLeadsToPerson(*view, post->custId());
    // Without user information the level is 0, which has neither a badge nor a bubble.
    barOwnerLevel = post->userBaseInfo ? post->userBaseInfo->barOwnerLevel : 0;
    titleImageView->setImage(barManagerBadge(barOwnerLevel));
    vImageView->setHidden(!post->userBaseInfo || !isChannelOwner(post->userBaseInfo->channelOwner));
    // The field is divided down to whole seconds: 1999 becomes 1.
    commentTime->setText(
        ZQ50Formater::dateStringWithDate(QDateTime::fromSecsSinceEpoch(post->lastModifiedDateMsec / 1000)));
    following.cancel();
    following = post->deeds->follow(this, [this](const Deeds& deeds) { showMarks(deeds); });
}

void PostAuthorView::showAvatar(const QString& address) {
    // Set before any return or load, because the completion below compares with it.
    avatarAddress = address;
    headImageView->cancelCurrentImageLoad();
    if (const QImage known = ImageCache::shared().imageInMemory(thumbnailKey(address)); !known.isNull())
        return headImageView->setImage(UIImage(known));
    // The view may be gone before the load or the shrinking ends; the QPointer is then null.
    const auto shrink = [view = QPointer(this), address](const UIImage& image, const Error&) {
        if (!image) return;
        // Scaling is kept off the main thread, and the result goes back to it, since views may
        // only be touched there.
        Queue::background().async([view, address, image] {
            const UIImage thumbnail = thumbnailImageWithWidth(image, avatarWidth);
            if (!thumbnail) return;
            mainQueue(nullptr, [view, address, thumbnail] {
                // If the row has passed from author A to B meanwhile, A's thumbnail isn't shown,
                // but it is still stored, so the next showing of A can skip the load.
                if (view && view->avatarAddress == address) view->headImageView->setImage(thumbnail);
                storeImage(thumbnail, thumbnailKey(address));
            });
        });
    };
    headImageView->setImageWithURL(address, UIImage::imageNamed("default_head.png"), ImageCache::RetryFailed,
                                   shrink);
}

void PostAuthorView::showMarks(const Deeds& deeds) {
    // The marks close up to the left: a post that is pinned but not a best one has "ding" in the
    // first view, and value(1) clears the second with an empty image.
    QList<UIImage> marks;
    if (deeds.isWonderful()) marks << UIImage::imageNamed("jing");
    if (deeds.isTop()) marks << UIImage::imageNamed("ding");
    wonderfulImageView->setImage(marks.value(0));
    topImageView->setImage(marks.value(1));
}

#include "moc_PostAuthorView.cpp"
