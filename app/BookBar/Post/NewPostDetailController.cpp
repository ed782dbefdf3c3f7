/*
 * Loads a post and then its comments, and does both again when the user signs in. The comments
 * wait for the post, because showPost sets the rights that commentTarget passes on.
 */
#include "app/BookBar/Post/NewPostDetailController.h"

#include "app/Common/UserInfo.h"
#include "app/ZQFramework/Notifications.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UINib.h"

REGISTER_CLASS(NewPostDetailController)

Schemes NewPostDetailController::schemes() const {
    return {{"contentId", {Scheme::Required, "NSString"}},
            {"footerText", {Scheme::Optional, "NSString"}},
            {"targetSource", {Scheme::Optional, "NSString"}},
            {"comeFromWhere", {Scheme::Optional, "NSUInteger"}}};
}

void NewPostDetailController::buildData() {
    NewBasePostController::buildData();
    ADoffsetY = 40;
    headerView = UINib::view<PostDetailHeaderView>("PostDetailHeaderView", this);
    NotificationCenter::shared().addObserver(this, UserDidLoginNotification,
                                             [this](const Notification&) { loadData({}); });
}

void NewPostDetailController::loadData(const QVariant& cursor) {
    // Cursor 0 or an empty one reloads the post and then the comments; a later cursor, such as 2,
    // fetches only comments.
    if (cursor.toInt() != 0) return void(loadComments(cursor));
    const auto load = postDetailBusiness->loadPostDetailInfoWithArticleId(contentId.toLongLong());
    showLoading(load.continueWith(this, [this](const AsyncTask<Ref<BarPostListModel>>& ended) {
        if (ended.error()) controls->showLoadFailure(ended.takeError());
        // An end with neither error nor result, as after a cancellation, changes nothing on the
        // page.
        if (!ended.succeeded()) return;
        showPost(ended.result());
        loadComments({});
    }));
}

void NewPostDetailController::showPost(const Ref<BarPostListModel>& loaded) {
    post = loaded;
    // These two depend on who is signed in, so the reload after a login sets them afresh.
    isContentCreator = UserInfo::isMe(post->custId());
    isManager = UserInfo::isMe(post->barHostCustId);
    controls->showPost(post);
}

#include "moc_NewPostDetailController.cpp"
