/*
 * Turns taps on feed items into opened pages and praise. The three handlers that take a model read
 * it afresh through FeedTargets::of and act only on the fields that are filled in, so a model of
 * an unknown kind does nothing. handleFeedCellEvent sends the events of one cell class to them.
 */
#include "app/Shared/Feed/CommunityPushHandler.h"

#include "app/Links/BarPages.h"
#include "app/Links/ChannelPages.h"
#include "app/Links/UserPages.h"
#include "app/Services/Posting/Praising.h"
#include "app/Shared/Feed/ZQCommunityFocusAndHotCell.h"
#include "app/ZQ50UI/Table/CellEvent.h"

namespace {
void openFeedArticle(const FeedTargets& targets) {
    openArticlePage({.source = targets.articleSource, .id = targets.id, .channelId = targets.articleChannel});
}
}

void CommunityPushHandler::handlePraiseEventWithModel(const QVariant& model) {
    const FeedTargets targets = FeedTargets::of(model);
    if (targets.praiseSource) sendPraise(targets.deeds, targets.praiseSource);
}

void CommunityPushHandler::pushToDetailWithModel(const QVariant& model) {
    const FeedTargets targets = FeedTargets::of(model);
    if (targets.id.isEmpty()) return;
    // An article needs its channel as well as its id; without one nothing opens.
    if (targets.page == FeedTargets::Article && !targets.articleChannel.isEmpty()) openFeedArticle(targets);
    if (targets.page == FeedTargets::Post) openPostPage({.id = targets.id.toLongLong()});
    if (targets.page == FeedTargets::Channel) openChannelPage(targets.id);
}

void CommunityPushHandler::pushToSourceDetailWithModel(const QVariant& model) {
    // FeedTargets::of fills in at most one of the two, so a tap never opens both pages.
    const FeedTargets targets = FeedTargets::of(model);
    if (!targets.sourceChannel.isEmpty()) openChannelPage(targets.sourceChannel);
    if (!targets.sourceBar.isEmpty()) openBarPage({.barId = targets.sourceBar});
}

bool CommunityPushHandler::handleFeedCellEvent(const CellEvent& event) {
    using Cell = ZQCommunityFocusAndHotCell;
    const auto* cell = qobject_cast<Cell*>(event.cell.get());
    if (!cell) return false;
    const QVariant model = cell->model();
    if (event.number == Cell::SourceTapped) pushToSourceDetailWithModel(model);
    if (event.number == Cell::AuthorTapped) openPersonalPage(FeedTargets::of(model).author);
    if (event.number == Cell::PraiseTapped) handlePraiseEventWithModel(model);
    if (event.number == CellEvent::Selected) pushToDetailWithModel(model);
    // The answer tells whether the cell was of this class, so it is true even for an event number
    // that matched nothing above.
    return true;
}

#include "moc_CommunityPushHandler.cpp"
