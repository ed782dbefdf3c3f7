/*
 * Loads a post, shows it through the controls and tells the comments whose post they belong to. A
 * load runs showPost, which keeps the model and the user's roles, and then the hook for the
 * comments. When the page lies in a container, it works on the container's navigation item and
 * leaves the bar's background alone.
 */
#include "app/Shared/Posts/BasePostController.h"

#include "app/Common/UserInfo.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UINib.h"

Schemes BasePostController::schemes() const {
    return {{"comeFromWhere", {Scheme::Optional, "NSUInteger"}},
            {"mediaDigestID", {Scheme::Optional, "NSNumber"}}};
}

qint64 BasePostController::postID() const {
    // Before the post has come, the ID the page was opened with stands in for the post's own.
    return headerViewDetailModel ? headerViewDetailModel->mediaDigestId : mediaDigestID;
}

void BasePostController::buildUI() {
    CommentPageController::buildUI();
    setTitle("主题");
    // Which item this is depends on the parent, so an embedded page must have its container before
    // buildUI runs.
    controls->install(*realNavigationItem());
}

void BasePostController::configHeadView() {
    headerView = UINib::view<PostDetailHeaderView>(headerViewBundleName(), this);
    // Events go through the virtual function, so a subclass can handle its own and pass the rest
    // on.
    controls->installHeader(headerView, comeFromWhere, [this](int event) { handleHeaderViewEvent(event); });
}

void BasePostController::handleHeaderViewEvent(int event) { controls->handleHeaderViewEvent(event); }

// The post

AsyncTask<> BasePostController::loadPost() {
    using Post = AsyncTask<Ref<BarPostListModel>>;
    // The post that was handed over serves one load only; the next call finds null and asks the
    // business object again.
    const auto known = std::exchange(loadedPost, nullptr);
    const Post loading =
        known ? Post::withValue(known) : postDetailBusiness->loadPostDetailInfoWithArticleId(postID());
    // The post is shown first, because the hook may load comments, and commentTarget needs the
    // roles that showPost sets.
    const AsyncTask<> task = loading.then(this, [this](const Ref<BarPostListModel>& post) {
        showPost(post);
        loadCommentAfterGetPostInfoIfNeeded();
    });
    showLoading(task);
    return task.continueWithError(this, [this](const AsyncTask<>& failed) {
        // A task that ended without an error, such as a cancelled one, shows no failure.
        if (failed.error()) controls->showLoadFailure(failed.takeError());
    });
}

void BasePostController::showPost(const Ref<BarPostListModel>& post) {
    headerViewDetailModel = post;
    isBarManager = UserInfo::isMe(post->barHostCustId);
    isPostCreator = UserInfo::isMe(post->custId());
    controls->showPost(post);
}

ZQPromptMetadata BasePostController::promptMetadataForError(int code) { return controls->promptFor(code); }

// Its comments

CommentTarget BasePostController::commentTarget() const {
    return {QString::number(postID()), TargetSource::Post, isPostCreator, isBarManager};
}

Ref<Deeds> BasePostController::deeds() const {
    return headerViewDetailModel ? headerViewDetailModel->deeds : nullptr;
}

// Its place

bool BasePostController::isEmbedded() const {
    // A navigation controller is a parent too, but a page directly in one has its own place in the
    // bar and doesn't count as embedded.
    return parentViewController() && !qobject_cast<UINavigationController*>(parentViewController());
}

UINavigationItem* BasePostController::realNavigationItem() {
    return isEmbedded() ? parentViewController()->navigationItem() : navigationItem();
}

UIView* BasePostController::navigationBarBackground() {
    // Null tells callers that there is no bar to colour here, so an embedded page can't change the
    // one its container shows.
    return isEmbedded() ? nullptr : CommentPageController::navigationBarBackground();
}

void BasePostController::viewWillAppear(bool animated) {
    CommentPageController::viewWillAppear(animated);
    controls->pageWillAppear();
}

void BasePostController::viewDidAppear(bool animated) {
    CommentPageController::viewDidAppear(animated);
    controls->pageDidAppear();
}

#include "moc_BasePostController.cpp"
