#include "app/BookBar/Post/PostContentController.h"

#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQFramework/Controller/ChildControllers.h"
#include "app/ZQFramework/Route/UILink.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(PostContentController)

namespace {
struct PageOfKind {
    QString link;
    QString title;
};

const QMap<quint64, PageOfKind> pagesOfKinds{
    {BarPostListModel::ImageVote, {"sb://BookPost/ImageVotePostDetailController", "投票详情"}},
    {BarPostListModel::WordVote, {"sb://BookPost/WordVotePostDetailController", "投票详情"}},
    {BarPostListModel::Ordinary, {"xib://PostDetailController", "主题"}},
    {BarPostListModel::ReadingActivity, {"sb://ReadingActivity/ReadingActivityDetailController", "活动详情"}},
};
}

Schemes PostContentController::schemes() const {
    return {{"firstCellModel", {Scheme::Optional, "BarPostListModel"}},
            {"comeFromWhere", {Scheme::Optional, "NSUInteger"}},
            {"mediaDigestID", {Scheme::Optional, "NSNumber"}},
            {"votePostType", {Scheme::Optional, "NSUInteger"}}};
}

void PostContentController::viewDidLoad() {
    ZQViewController::viewDidLoad();
    view()->setBackgroundColor(Qt::white);
    ADoffsetY = 40;
    pushToThePostController();
}

void PostContentController::pushToThePostController() {
    if (!pagesOfKinds.contains(votePostType)) return learnKind();
    const PageOfKind kind = pagesOfKinds[votePostType];
    setTitle(kind.title);
    const Ref<UIViewController> page = instantiateController(kind.link);
    if (!page) return;
    Scheme::applyParams(validateParams(), *page);
    embedChild(*this, page, *view());
}

// After a failure the page of an ordinary post asks again, and tells what is wrong.
void PostContentController::learnKind() {
    const qint64 id = !mediaDigestID && firstCellModel ? firstCellModel->mediaDigestId : mediaDigestID;
    if (!id) return;
    showLoadingWhile(this, postDetailBusiness->loadPostDetailInfoWithArticleId(id))
        .continueWith(this, [this](const AsyncTask<Ref<BarPostListModel>>& post) {
            votePostType = post.succeeded() ? post.result()->type : 0;
            if (!pagesOfKinds.contains(votePostType)) votePostType = BarPostListModel::Ordinary;
            pushToThePostController();
        });
}

QVariantMap PostContentController::validateParams() const {
    QVariantMap given;
    if (mediaDigestID) given["mediaDigestID"] = mediaDigestID;
    if (firstCellModel) given["firstCellModel"] = QVariant::fromValue(firstCellModel);
    if (comeFromWhere) given["comeFromWhere"] = comeFromWhere;
    return given;
}

#include "moc_PostContentController.cpp"
