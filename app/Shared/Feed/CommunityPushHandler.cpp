#include "app/Shared/Feed/CommunityPushHandler.h"

#include "app/Common/SignInFirst.h"
#include "app/Links/BarPages.h"
#include "app/Links/ChannelPages.h"
#include "app/Links/UserPages.h"
#include "app/Services/Posting/Notifications.h"
#include "app/Shared/Feed/ZQCommunityFocusAndHotCell.h"
#include "app/ZQ50UI/Table/CellEvent.h"
#include "app/ZQ50UI/Table/ZQ50TableViewProxy.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "platform/core/Command.h"
#include "platform/core/NotificationCenter.h"

namespace {
void openFeedArticle(const FeedTargets& targets) {
    openArticlePage({.source = targets.articleSource, .id = targets.id, .channelId = targets.articleChannel});
}
}

AsyncTask<> CommunityPushHandler::handlePraiseEventWithModel(const QVariant& model) {
    const FeedTargets targets = FeedTargets::of(model);
    if (!targets.praiseSource || !isSignedInOrLogIn()) return AsyncTask<>::cancelled();
    const auto send = [&] {
        const QString id = QString::number(targets.id.toLongLong());
        const auto praise =
            praiseCommentBusiness->praiseCommentWithTargetId(id, 1, targets.praiseSource, false)
                .withoutValue();
        praise.continueWith(this, [](const AsyncTask<>& ended) {
            const Error error = ended.error();
            if (error && error.code != PraiseCommentRequest::praisedBefore)
                ZQHUD::alertWithMessage(error.message);
        });
        return praise;
    };
    Object* record = targets.praised.get();
    if (!record || record->valueForKey("isPraise").toBool()) return send();
    const qint64 count = record->valueForKey(targets.praiseCountKey).toLongLong();
    return changeAhead(*record, {{"isPraise", 1}, {targets.praiseCountKey, count + 1}}, send);
}

void CommunityPushHandler::pushToDetailWithModel(const QVariant& model) {
    const FeedTargets targets = FeedTargets::of(model);
    if (targets.id.isEmpty()) return;
    if (targets.page == FeedTargets::Article && !targets.articleChannel.isEmpty())
        openFeedArticle(targets);
    if (targets.page == FeedTargets::Post)
        openPostPage({.id = targets.id.toLongLong(), .report = deedsOnPost(targets.id)});
    if (targets.page == FeedTargets::Channel) openChannelPage(targets.id);
}

void CommunityPushHandler::pushToSourceDetailWithModel(const QVariant& model) {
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
    return true;
}

void CommunityPushHandler::follow(ZQ50TableViewProxy& itsList) {
    list = &itsList;
    NotificationCenter::shared().addObserver(
        this, QuitChapterDetailNotification, [this](const Notification& left) {
            showDeeds(FeedTargets::Article, left.userInfo["digestID"].toString(),
                      left.userInfo["praise"].toBool(), left.userInfo["comment"]);
        });
}

Ref<Command> CommunityPushHandler::deedsOnPost(const QString& id) {
    return Command::withBlock([handler = QPointer(this), id](const QVariant& input) {
        const QVariantMap report = input.value<Tuple>().first().toMap();
        if (handler)
            handler->showDeeds(FeedTargets::Post, id, report["isPrasised"].toBool(), report["commentCount"]);
    });
}

void CommunityPushHandler::showDeeds(FeedTargets::Page page, const QString& id, bool isPraised,
                                     const QVariant& comments) {
    for (int row = 0; list && row < list->cellViewModels.size(); ++row) {
        const FeedTargets item = FeedTargets::of(list->cellViewModels[row]->model);
        if (!item.praised || item.page != page || item.id != id) continue;
        Object& record = *item.praised;
        record.setValueForKey(comments, item.commentCountKey);
        if (isPraised && !record.valueForKey("isPraise").toBool()) {
            record.setValueForKey(record.valueForKey(item.praiseCountKey).toLongLong() + 1,
                                  item.praiseCountKey);
            record.setValueForKey(1, "isPraise");
        }
        list->updateCellAtIndexPath({0, row});
    }
}

#include "moc_CommunityPushHandler.cpp"
