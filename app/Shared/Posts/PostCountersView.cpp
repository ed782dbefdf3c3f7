#include "app/Shared/Posts/PostCountersView.h"

#include "app/Common/SignInFirst.h"
#include "app/Services/Posting/PraiseCommentBusiness.h"
#include "app/ZQ50API/Bar/BarNotification.h"
#include "app/ZQ50UI/Widgets/CountButton.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Properties.h"

REGISTER_CLASS(PostCountersView)

PostCountersView::PostCountersView() { loadView(); }
PostCountersView::~PostCountersView() = default;

void PostCountersView::showPost(const Ref<BarPostListModel>& shown) {
    for (Subscription& observation : std::exchange(observations, {}))
        observation.cancel();
    post = shown;
    for (const char* key : {"isPraise", "praiseNum", "commentNum"})
        observations << observe(post.get(), key, this, [this](const QVariant&) { showCounts(); });
}

void PostCountersView::showCounts() {
    showCount(*scanButton, *scanButtonWCons, post->browseCount, 25);
    showCount(*commentButton, *commentButtonWCons, post->commentNum(), 20);
    showCount(*praiseButton, *praiseButtonWCons, post->praiseNum(), 20);
    praiseButton->setImage(UIImage::imageNamed(post->isPraise() ? "faxian_like_pink" : "faxian_like"));
}

void PostCountersView::praise() {
    if (!post || !isSignedInOrLogIn()) return;
    if (!praiseBusiness) praiseBusiness = make<PraiseCommentBusiness>();
    // The row may show another post by the time of the answer.
    praiseBusiness->praiseCommentWithTargetId(QString::number(post->mediaDigestId))
        .then(this, [this, praised = post](const auto&) { takePraise(*praised); });
}

void PostCountersView::takePraise(BarPostListModel& praised) {
    if (&praised == post.get())
        praiseButton->generateBubbleWithImage(UIImage::imageNamed("faxian_like_pink"));
    praised.setPraiseNum(praised.praiseNum() + 1);
    praised.setIsPraise(true);

    const auto change = make<BarNotificationModel>();
    change->barID = praised.barId;
    change->postID = QString::number(praised.mediaDigestId);
    change->praiseCount = praised.praiseNum();
    NotificationCenter::shared().post(PraiseCommenSuccessNotification, change.get());
}

#include "moc_PostCountersView.cpp"
