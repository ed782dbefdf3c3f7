#pragma once

#include "app/Services/Posting/PostDetailBusiness.h"
#include "app/Shared/Comments/CommentPageController.h"
#include "app/Shared/Posts/PostControls.h"
#include "app/ZQFramework/Route/Scheme.h"

// The base of the pages that PostContentController embeds: a post in the table's header, then a subclass's
// own rows (setLeadingRows), then the comments. A subclass calls configHeadView in its buildUI, and loadPost
// and loadComments when it sees fit.
class BasePostController : public CommentPageController, public Routable {
    Q_OBJECT

    FIELD(qint64, mediaDigestID)
    FIELD(quint64, comeFromWhere)

    FIELD(Ref<BarPostListModel>, headerViewDetailModel) // null until it has come
    FIELD(bool, isBarManager)
    FIELD(bool, isPostCreator)

public:
    Ref<BarPostListModel> loadedPost; // by the container; the page then doesn't ask for it at first
    const Ref<PostDetailBusiness> postDetailBusiness = make<PostDetailBusiness>();
    const Ref<PostControls> controls = make<PostControls>(this);
    Ref<PostDetailHeaderView> headerView;

    qint64 postID() const;
    UINavigationItem* realNavigationItem(); // the container's, when it lies in one

    Schemes schemes() const override;
    void buildUI() override;
    void viewWillAppear(bool animated) override;
    void viewDidAppear(bool animated) override;
    UIView* navigationBarBackground() override;
    ZQPromptMetadata promptMetadataForError(int code) override;

protected:
    virtual QString headerViewBundleName() const { return "PostDetailHeaderView"; }
    void configHeadView();

    // Shows that it loads, and tells a failure. The two functions below follow a success.
    AsyncTask<> loadPost();
    virtual void showPost(const Ref<BarPostListModel>& post); // in the header
    virtual void loadCommentAfterGetPostInfoIfNeeded() {}

    virtual void handleHeaderViewEvent(int event);

    CommentTarget commentTarget() const override;
    Ref<Deeds> deeds() const override;
    void renewDeeds() override { controls->renewDeeds(); }

private:
    bool isEmbedded() const;
};
