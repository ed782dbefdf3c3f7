#pragma once

#include "app/Shared/Posts/PostBody.h"
#include "app/Shared/Posts/TopWonderfulAndDeleteBusiness.h"

class UINavigationItem;

// What both kinds of post pages do about the post itself: its header and that header's buttons, the star and
// the comment's draft. The page keeps it.
class PostControls : public Object {
    Q_OBJECT
public:
    explicit PostControls(CommentPageController* page) : page(page) {}

    const Ref<UIButton> storeButton = make<UIButton>(QRectF(0, 0, 22, 22));
    Ref<PostDetailHeaderView> header;
    Ref<PostBody> body;

    void install(UINavigationItem& navigationItem);
    void installHeader(const Ref<PostDetailHeaderView>& view, quint64 comeFrom,
                       const std::function<void(int event)>& handleEvent);

    void showPost(const Ref<BarPostListModel>& loaded);
    void showLoadFailure(const Error& error);
    void renewDeeds() const;
    ZQPromptMetadata promptFor(int code) const; // for a post that is deleted or blocked

    void handleHeaderViewEvent(int event);
    void reportPost();

    void pageWillAppear();
    void pageDidAppear();

private:
    void followDeed(const AsyncTask<>& deed);
    void confirmDeleting();
    void storePost();
    void showStar(bool isCollected);
    void marked(const QString& action);
    void deleted();

    CommentPageController* page;
    const Ref<TopWonderfulAndDeleteBusiness> topAndWonderfulBusiness = make<TopWonderfulAndDeleteBusiness>();
    Ref<BarPostListModel> post;
    Subscription following;
    QString refusal; // why there is none
    bool hasAppeared = false;
};
