/*
 * Shows three counts and the heart from the deeds of the post last given, and redraws them
 * whenever those deeds report a change. A tap on praise alters neither count nor heart directly.
 */
#include "app/Shared/Posts/PostCountersView.h"

#include "app/Services/Posting/Praising.h"
#include "app/ZQ50UI/Widgets/CountButton.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(PostCountersView)

void PostCountersView::showPost(const Ref<BarPostListModel>& shown) {
    post = shown;
    // A row can be given another post, and must then stop hearing from the former one.
    following.cancel();
    following = post->deeds->follow(this, [this](const Deeds& deeds) { showCounts(deeds); });
}

void PostCountersView::showCounts(const Deeds& deeds) {
    showCount(*scanButton, *scanButtonWCons, deeds.readCount(), 25);
    showCount(*commentButton, *commentButtonWCons, deeds.commentCount(), 20);
    showCount(*praiseButton, *praiseButtonWCons, deeds.praiseCount(), 20);
    praiseButton->setImage(UIImage::imageNamed(deeds.isPraise() ? "faxian_like_pink" : "faxian_like"));
}

void PostCountersView::praise() {
    // The bubble rises only if sendPraise says yes.
    if (post && sendPraise(post->deeds))
        praiseButton->generateBubbleWithImage(UIImage::imageNamed("faxian_like_pink"));
}

#include "moc_PostCountersView.cpp"
