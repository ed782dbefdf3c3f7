/*
 * Finds out the kind of a post and embeds the page that shows it. A known kind leads straight to
 * its page; otherwise learnKind asks the server first and comes back to pushToThePostController.
 * The ordinary page is also the fallback, so its business is watched, and correctKind swaps the
 * page if the post turns out to be of another kind.
 */
#include "app/BookBar/Post/PostContentController.h"

#include "app/BookBar/Post/PostDetailController.h"
#include "app/BookBar/Vote/Detail/BaseVotePostController.h"
#include "app/Links/PlanPages.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQFramework/Controller/ChildControllers.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(PostContentController)

namespace {
// Also serves as the list of known kinds: one that is missing here is never given a page of its
// own.
const QMap<quint64, QString> titlesOfKinds{{BarPostListModel::ImageVote, "投票详情"},
                                           {BarPostListModel::WordVote, "投票详情"},
                                           {BarPostListModel::Ordinary, "主题"},
                                           {BarPostListModel::ReadingActivity, "活动详情"}};

Ref<BasePostController> pageOfKind(quint64 kind) {
    if (kind == BarPostListModel::ImageVote) return make<ImageVotePostDetailController>();
    if (kind == BarPostListModel::WordVote) return make<WordVotePostDetailController>();
    if (kind == BarPostListModel::Ordinary) return make<PostDetailController>();
    // Reached for ReadingActivity alone, since callers pass only kinds from the map. The cast
    // isn't checked at run time, so activityPage must give a BasePostController.
    return Ref(static_cast<BasePostController*>(activityPage().get()));
}
}

Schemes PostContentController::schemes() const {
    return {{"comeFromWhere", {Scheme::Optional, "NSUInteger"}},
            {"mediaDigestID", {Scheme::Optional, "NSNumber"}},
            {"votePostType", {Scheme::Optional, "NSUInteger"}}};
}

void PostContentController::viewDidLoad() {
    ZQViewController::viewDidLoad();
    view()->setBackgroundColor(Qt::white);
    ADoffsetY = 40;
    pushToThePostController();
}

void PostContentController::pushToThePostController(const Ref<BarPostListModel>& loaded) {
    if (!titlesOfKinds.contains(votePostType)) return learnKind();
    setTitle(titlesOfKinds[votePostType]);
    // On a correction the former page has to leave before its successor is embedded.
    if (page) removeChild(page);
    page = pageOfKind(votePostType);
    page->mediaDigestID = mediaDigestID;
    page->comeFromWhere = comeFromWhere;
    // Null when the kind was known from the start; otherwise the post that was fetched to learn
    // it.
    page->loadedPost = loaded;
    embedChild(*this, page, *view());
    if (votePostType == BarPostListModel::Ordinary)
        connect(page->postDetailBusiness.get(), &PostDetailBusiness::postDetailModelChanged, this,
                &PostContentController::correctKind);
}

void PostContentController::correctKind() {
    const Ref<BarPostListModel> post = page->postDetailBusiness->postDetailModel();
    // Stops if the kind was right, or if no page is known for it. With Ordinary shown and a
    // WordVote loaded, it goes on and embeds the vote page.
    if (quint64(post->type) == votePostType || !titlesOfKinds.contains(post->type)) return;
    votePostType = post->type;
    pushToThePostController(post);
}

// After a failure the page of an ordinary post asks again, and tells what is wrong. When it gets a post of
// another kind, the page for that kind takes its place.
void PostContentController::learnKind() {
    if (!mediaDigestID) return;
    showLoadingWhile(this, postDetailBusiness->loadPostDetailInfoWithArticleId(mediaDigestID))
        .continueWith(this, [this](const AsyncTask<Ref<BarPostListModel>>& post) {
            votePostType = post.succeeded() ? post.result()->type : 0;
            // Makes the kind a known one, without which pushToThePostController would call
            // learnKind again and again.
            if (!titlesOfKinds.contains(votePostType)) votePostType = BarPostListModel::Ordinary;
            pushToThePostController(post.result());
        });
}

#include "moc_PostContentController.cpp"
