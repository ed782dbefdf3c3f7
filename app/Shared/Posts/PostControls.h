#pragma once

#include "app/Common/ZQStoreUpBusiness.h"
#include "app/Shared/Posts/PostBody.h"
#include "app/Shared/Posts/TopWonderfulAndDeleteBusiness.h"

class UINavigationItem;

// What both kinds of post pages do about the post itself: its header and that header's buttons, the star, the
// praise, the comment's draft, and telling the list from which the page was opened. The page keeps it.
class PostControls : public Object {
    Q_OBJECT
public:
    explicit PostControls(CommentPageController* page) : page(page) {}

    const Ref<UIButton> storeButton = make<UIButton>(QRectF(0, 0, 22, 22));
    Ref<PostDetailHeaderView> header;
    Ref<PostBody> body;

    // The opener: asked to load its list anew, which answers whether there is one; or told the new counts.
    std::function<bool()> refreshPostList;
    std::function<void(const QVariantMap& counts)> reportCounts;

    void install(UINavigationItem& navigationItem);
    void installHeader(const Ref<PostDetailHeaderView>& view, quint64 comeFrom,
                       const std::function<void(int event)>& handleEvent);

    // The record then follows all that is done to the post.
    void showPost(const Ref<BarPostListModel>& loaded);
    void showLoadFailure(const Error& error);
    ZQPromptMetadata promptFor(int code) const; // for a post that is deleted or blocked

    void handleHeaderViewEvent(int event);
    void reportPost();
    void setCommentCount(qint64 count);
    Q_SIGNAL void praised();

    void pageWillAppear();
    void pageDidAppear();
    void pageWillLeave();

private:
    void confirmDeleting();
    void storePost();
    void showStar(bool isCollected);
    void marked(const QString& action);
    void deleted();
    void countPraise();
    void refreshPostListSoon();
    void announce(const QString& name, qint64 praiseCount = 0);

    CommentPageController* page;
    const Ref<TopWonderfulAndDeleteBusiness> topAndWonderfulBusiness = make<TopWonderfulAndDeleteBusiness>();
    const Ref<ZQStoreUpBusiness> storeUpBusiness = make<ZQStoreUpBusiness>();
    Ref<BarPostListModel> post;
    QString refusal;                  // why there is none
    bool isPraised = false;           // on this page
    std::optional<bool> wonderfulNum; // as it was marked on this page
    bool hasRefreshPostList = false;
    bool hasAppeared = false;
    int refreshesAsked = 0;
};
