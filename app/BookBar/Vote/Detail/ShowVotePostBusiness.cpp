/*
 * Holds the post of a vote and the options chosen in it, and builds the rows that show them.
 * setPostDetailModel starts afresh, renew replaces the post but keeps the choice, and takeCounts
 * changes only the numbers. An option's hasVote mark and the list of chosen ones change together
 * in toggleOption. Whether results or selectable options appear is decided by showsResults.
 */
#include "app/BookBar/Vote/Detail/ShowVotePostBusiness.h"

#include "app/BookBar/Vote/Detail/VoteState.h"
#include "app/Common/UserInfo.h"

void ShowVotePostBusiness::setPostDetailModel(const Ref<BarPostListModel>& newPost) {
    post = newPost;
    chosen.clear();
    // The post itself must not be null, but it may come without a vote.
    if (!post->voteInfo) return;
    for (const Ref<VoteItemInfo>& option : std::as_const(post->voteInfo->items)) {
        // Each option gets the total, so that its row can show a share without knowing the post.
        option->totalVoteCount = post->voteInfo->voteCount;
        if (!showsResults(*post)) option->setHasVote(0); // the server marks those of earlier days
    }
}

CellViewModels ShowVotePostBusiness::showWordPostUserInterface() const {
    if (!post || !post->voteInfo) return {};
    // Results come first: a post that shows them gets the voted cell whatever its voteArticleType.
    const char* cell = showsResults(*post)     ? "WordVoteDetailVotedOptionCell"
                       : post->voteArticleType ? "WordVoteDetailActiveSelectOptionCell"
                                               : "WordVoteDetailSelectOptionCell";
    CellViewModels rows;
    for (const Ref<VoteItemInfo>& option : std::as_const(post->voteInfo->items)) {
        rows << ZQ50TableViewCellViewModel::modelWithNib(cell, option);
        rows.last()->isStill = showsResults(*post);
    }
    return rows + rowsBelowOptions();
}

CellViewModels ShowVotePostBusiness::showImagePostUserInterface() const {
    if (!post || !post->voteInfo) return {};
    const char* cell =
        showsResults(*post) ? "ImageVoteDetailVotedOptionCell" : "ImageVoteDetailSelectOptionCell";
    const Options& options = post->voteInfo->items;
    CellViewModels rows;
    // Two options share a row, so five make rows of 2, 2 and 1; mid() simply returns fewer at the
    // end.
    for (qsizetype index = 0; index < options.size(); index += 2)
        rows << ZQ50TableViewCellViewModel::modelWithNib(cell, QVariant::fromValue(options.mid(index, 2)));
    for (const auto& row : std::as_const(rows))
        row->isStill = true; // each picture is tapped for itself
    return rows + rowsBelowOptions();
}

CellViewModels ShowVotePostBusiness::rowsBelowOptions() const {
    QStringList cells{"VoteDetailMaxOptionCountDescCell", "VoteDetailValidateTimeCell",
                      "VoteDetailVotingBtnCell", "VoteDetailVotedCountCell"};
    if (showsVoters()) cells << "VotedPeopleGroupCell";
    cells << "PraiseAndCommentsCountCell";
    CellViewModels rows;
    for (const QString& cell : std::as_const(cells)) {
        rows << ZQ50TableViewCellViewModel::modelWithNib(cell, post);
        rows.last()->isStill = true; // only what stands in it is tapped
    }
    return rows;
}

bool ShowVotePostBusiness::showsVoters() const {
    // Voters appear only to someone who has voted, and in an anonymous vote only to the author of
    // the post.
    return hasVoted(*post) && !post->voteInfo->users.isEmpty() &&
           (!post->isAnonymous || UserInfo::isMe(post->custId()));
}

void ShowVotePostBusiness::renew(const Ref<BarPostListModel>& newPost) {
    // Copied first, because setPostDetailModel clears the choice.
    const Options before = chosen;
    setPostDetailModel(newPost);
    if (!post->voteInfo || showsResults(*post)) return;
    for (const Ref<VoteItemInfo>& option : before)
        for (const Ref<VoteItemInfo>& now : std::as_const(post->voteInfo->items))
            if (now->articleItemsId == option->articleItemsId) toggleOption(now);
}

// Writes into the options already shown instead of replacing them, since the rows and the choice
// refer to those objects. Needs a post with a vote.
void ShowVotePostBusiness::takeCounts(const VoteItemListInfo& now) {
    VoteItemListInfo& shown = *post->voteInfo;
    shown.voteCount = now.voteCount;
    shown.users = now.users;
    for (const Ref<VoteItemInfo>& option : std::as_const(shown.items))
        for (const Ref<VoteItemInfo>& counted : now.items) {
            if (counted->articleItemsId != option->articleItemsId) continue;
            option->voteCount = counted->voteCount;
            option->totalVoteCount = now.voteCount;
        }
}

void ShowVotePostBusiness::toggleOption(const Ref<VoteItemInfo>& option) {
    // A second tap on a chosen option takes it back.
    if (chosen.removeOne(option)) return option->setHasVote(0);
    // At the limit the oldest choice gives way: with 2 allowed and A and B chosen, C drops A. A
    // limit of 0 acts like 1, because an empty list is never taken from. A negative one turns huge
    // in the cast and so sets no limit.
    if (!chosen.isEmpty() && quint64(chosen.size()) >= quint64(post->maxSelectionCount))
        chosen.takeFirst()->setHasVote(0);
    chosen << option;
    option->setHasVote(1);
}

#include "moc_ShowVotePostBusiness.cpp"
