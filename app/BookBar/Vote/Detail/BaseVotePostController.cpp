/*
 * Runs the page of a vote: it loads the post, puts the vote's rows above the comments, sends the
 * vote and tells how it went. showVotePostBusiness holds the post and the options chosen, and the
 * rows are built from it. A tap arrives in handleTableCellEvent, where the subclasses take those
 * on options and pass on the rest. After a vote the post is loaded again, so that the rows change
 * to what the server now says.
 */
#include "app/BookBar/Vote/Detail/BaseVotePostController.h"

#include "app/BookBar/Vote/Detail/VoteDetailCells.h"
#include "app/BookBar/Vote/Detail/VoteOptionCells.h"
#include "app/BookBar/Vote/Detail/VotedPeopleListController.h"
#include "app/Common/SignInFirst.h"
#include "app/Links/UserPages.h"
#include "app/Links/WebPage.h"
#include "app/ZQ50API/Post/PostActions.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Popup/Offering.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Controller/PassingMessage.h"
#include "app/ZQFramework/Network/Refusals.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(WordVotePostDetailController)
REGISTER_CLASS(ImageVotePostDetailController)

void BaseVotePostController::buildData() {
    BasePostController::buildData();
    // What the vote shows depends on who is signed in, so the post is loaded again after a login.
    NotificationCenter::shared().addObserver(this, UserDidLoginNotification,
                                             [this](const Notification&) { loadData({}); });
}

void BaseVotePostController::buildUI() {
    BasePostController::buildUI();
    setTitle("投票详情");
    inputView->setSupportsSharing(false);
    configHeadView();
    loadData({});
}

void BaseVotePostController::loadData(const QVariant& cursor) {
    // An empty cursor counts as 0 and loads the whole post; any other number is a further page of
    // comments.
    if (cursor.toInt() == 0)
        loadPost();
    else
        loadComments(cursor);
}

void BaseVotePostController::showPost(const Ref<BarPostListModel>& post) {
    BasePostController::showPost(post);
    // Must come before voteRows(), which reads the post from the business. renew also carries over
    // what was chosen.
    showVotePostBusiness->renew(post);
    setLeadingRows(voteRows());
}

void BaseVotePostController::renewDeeds() {
    // Remembers the post that was shown when the request went out, to compare it with the one
    // shown when the answer comes.
    const auto take = [this, shown = showVotePostBusiness->postDetailModel()](const auto& answer) {
        const Ref<BarPostListModel> now = answer->articleDetailModel;
        if (!now || !now->voteInfo || !shown || !shown->voteInfo) return;
        if (shown != showVotePostBusiness->postDetailModel()) return; // it has been loaded anew
        // Only the numbers are taken over; the rows and the choice made in them stay.
        showVotePostBusiness->takeCounts(*now->voteInfo);
        for (const NSIndexPath& path : tableView->indexPathsForVisibleRows())
            if (CommentBusiness::groupOf(*proxy->viewModelAtIndexPath(path)).isEmpty())
                proxy->updateCellAtIndexPath(path);
    };
    ZQ50API::fetchPostDetailWithArticleId(QString::number(postID())).then(this, take);
}

void BaseVotePostController::handleTableCellEvent(const CellEvent& event) {
    if (qobject_cast<VoteDetailVotingBtnCell*>(event.cell.get()) && event.number == 0) return doVotePost();
    if (qobject_cast<VoteDetailValidateTimeCell*>(event.cell.get()))
        return loadData({}); // it shows its results
    if (!qobject_cast<VotedPeopleGroupCell*>(event.cell.get()))
        return BasePostController::handleTableCellEvent(event);
    // After opening the voter's page this falls through to the next check, which returns.
    if (event.number == VotedPeopleGroupCell::Voter)
        openPersonalPage(refIn<VoteUserInfo>(event.sender)->pubCustId);
    if (event.number != VotedPeopleGroupCell::AllVoters) return;
    const auto voters = make<VotedPeopleListController>();
    voters->mediaDigestID = postID();
    ZQRoute::route().pushView(voters);
}

void BaseVotePostController::doVotePost() {
    if (!isSignedInOrLogIn()) return;
    const auto options = showVotePostBusiness->selectedOption();
    // Cancelled at once when nothing is chosen, or while an earlier vote is still being sent.
    const auto voting = doVotePostBusiness->doVotePostWithMediaId(QString::number(postID()), options);
    const auto kept = keepWhile(this, showLoadingWhile(this, voting));
    kept.then(this, [this, options](const Ref<VoteResultRequest>& result) {
        // Once the page is off screen a short message is enough; tellResult could open a sheet
        // over another page.
        isOnScreen() ? tellResult(*result) : void(ZQHUD::alertWithMessage("投票成功"));
        QStringList ids;
        for (const Ref<VoteItemInfo>& option : options)
            ids << option->articleItemsId;
        showVotePostBusiness->setPostDetailModel(headerViewDetailModel); // which chooses nothing more
        // Tells those who share these deeds which options were voted for, before the reload brings
        // the new state.
        emit headerViewDetailModel->deeds->voted(ids);
        loadData({});
    });
    kept.continueWithError(this, [this](const AsyncTask<Ref<VoteResultRequest>>& failed) {
        const Error error = failed.takeError();
        tellFailure(error);
        // For these two refusals the page shows an outdated state, so it is loaded again. After
        // other errors it stays, with the choice intact.
        const bool isOutdated = error.code == Refusal::NotAllowed || error.code == Refusal::Gone;
        if (isOutdated) loadData({}); // it has ended, or the vote was given elsewhere
    });
}

void BaseVotePostController::tellResult(const VoteResultRequest& result) {
    // With votes left today, say 2, the message names that number and neither the store nor the
    // draw is offered.
    if (result.lastVoteCount > 0) {
        ZQHUD::alertWithMessage(QString("今天您还有%1次投票机会").arg(result.lastVoteCount));
        return;
    }
    // Kept in members because the draw is offered only later, when the sheet has closed.
    voteDrawUrl = result.lotteryUrl;
    voteDrawTitle = result.title;
    // A vote with a voteArticleType leads to the book store sheet; others end with the plain
    // message.
    if (showVotePostBusiness->postDetailModel()->voteArticleType) return gotoBookStoreSheet();
    ZQHUD::alertWithMessage("投票成功");
}

void BaseVotePostController::gotoBookStoreSheet() {
    const auto toTheStore = [this] {
        voteDrawUrl.clear(); // who leaves doesn't draw
        ZQRoute::route().popToBookStore();
    };
    const auto sheet = askOnSheet(this, "今天投票机会已用完\n每完成一笔电子书订单可多投一票！",
                                  {{"去书城", toTheStore}, {"取消"}});
    // However the sheet closes, the draw follows only if an address is still kept. A result
    // without a lotteryUrl therefore shows no dialog.
    connect(sheet.get(), &PopupController::closed, this, [this] {
        if (!voteDrawUrl.isEmpty()) showVoteDrawDialog();
    });
}

void BaseVotePostController::showVoteDrawDialog() {
    const auto draw = [this] {
        // The page needs a title, so a general one stands in when the result has none.
        openWebPage({.title = voteDrawTitle.isEmpty() ? "抽奖" : voteDrawTitle, .address = voteDrawUrl});
    };
    offerInPopup(this, UINib::view<AlertContentView>("VoteDrawView"), {{}, {{}, draw}});
}

void WordVotePostDetailController::handleTableCellEvent(const CellEvent& event) {
    const auto cell = qobject_cast<WordVoteDetailOptionCell*>(event.cell.get());
    if (!cell) return BaseVotePostController::handleTableCellEvent(event);
    // Rows that show results are option cells too. Their taps end here without changing the
    // choice.
    if (!qobject_cast<WordVoteDetailVotedOptionCell*>(cell))
        showVotePostBusiness->toggleOption(refIn<VoteItemInfo>(cell->model()));
}

void ImageVotePostDetailController::handleTableCellEvent(const CellEvent& event) {
    if (!qobject_cast<ImageVoteDetailSelectOptionCell*>(event.cell.get()))
        return BaseVotePostController::handleTableCellEvent(event);
    // The sender is the option tapped, as one row holds up to two of them. Without an option
    // nothing is toggled.
    if (const auto option = refIn<VoteItemInfo>(event.sender)) showVotePostBusiness->toggleOption(option);
}

#include "moc_BaseVotePostController.cpp"
