/*
 * Declares the page of a vote and its two kinds, for words and for images. The base loads, votes
 * and reports; a subclass supplies the rows through voteRows() and turns taps on options into
 * choices. Both work on the same showVotePostBusiness, so what is chosen in the rows is what
 * doVotePost sends.
 */
#pragma once

#include "app/BookBar/Vote/Detail/DoVotePostBusiness.h"
#include "app/BookBar/Vote/Detail/ShowVotePostBusiness.h"
#include "app/Shared/Posts/BasePostController.h"
#include "platform/ui/components/PopupController.h"

// The page of a vote: between the post's header and its comments one chooses and votes, or sees the results.
class BaseVotePostController : public BasePostController {
    Q_OBJECT
public:
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;

protected:
    // Asked for each time a post is shown, after the business has taken it over.
    virtual CellViewModels voteRows() const = 0;

    QString headerViewBundleName() const override { return "VotePostDetailHeaderView"; }
    void showPost(const Ref<BarPostListModel>& post) override;
    // Goes to loadComments directly, since loadData with an empty cursor would load the post once
    // more.
    void loadCommentAfterGetPostInfoIfNeeded() override { loadComments({}); }
    void renewDeeds() override; // and the votes, in the rows that stand
    void handleTableCellEvent(const CellEvent& event) override;

    const Ref<ShowVotePostBusiness> showVotePostBusiness = make<ShowVotePostBusiness>();

private:
    void doVotePost();
    void tellResult(const VoteResultRequest& result);
    void gotoBookStoreSheet();
    void showVoteDrawDialog();

    const Ref<DoVotePostBusiness> doVotePostBusiness = make<DoVotePostBusiness>();
    // Set from the result of a vote and read when the book store sheet closes; empty means that
    // there is no draw to offer.
    QString voteDrawUrl;
    QString voteDrawTitle;
};

// sb://BookPost/WordVotePostDetailController
class WordVotePostDetailController : public BaseVotePostController {
    Q_OBJECT
    CellViewModels voteRows() const override { return showVotePostBusiness->showWordPostUserInterface(); }
    void handleTableCellEvent(const CellEvent& event) override;
};

// sb://BookPost/ImageVotePostDetailController
class ImageVotePostDetailController : public BaseVotePostController {
    Q_OBJECT
    CellViewModels voteRows() const override { return showVotePostBusiness->showImagePostUserInterface(); }
    // Takes the events of selectable picture rows and leaves the others to the base.
    void handleTableCellEvent(const CellEvent& event) override;
};
